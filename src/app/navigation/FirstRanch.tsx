import { useNavigation } from '@react-navigation/native';
import type { NativeStackNavigationProp } from '@react-navigation/native-stack';
import { Button } from '@/components/Button';
import { EmptyState } from '@/components/EmptyState';
import { useTranslate } from '@/localization/i18n';
import { AddRanchScreen } from '@/screens/setup/AddRanchScreen';

/** Stands for the form of the first animal until it is built. */
function FirstAnimal() {
  const t = useTranslate();
  const navigation = useNavigation<NativeStackNavigationProp<Record<string, undefined>>>();
  return (
    <EmptyState
      scene="animals"
      message="Your ranch is ready"
      description="We are still building the form for its first animal."
      action={<Button label={t('CONTINUE')} onPress={() => navigation.replace('Drawer')} />}
    />
  );
}

export const FirstRanch = () => <AddRanchScreen AnimalStep={FirstAnimal} />;
