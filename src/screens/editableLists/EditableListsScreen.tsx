import { useNavigation } from '@react-navigation/native';
import { View } from 'react-native';
import { Banner } from '@/components/Banner';
import { Header } from '@/components/Header';
import { RecordListRow } from '@/components/records/RecordListRow';
import { Screen } from '@/components/Screen';
import { ENUM_VALUES_ARRAY } from '@/constants/choiceLists';
import { useTranslate } from '@/localization/i18n';
import { openRoute } from '../navigation';

/** Overview of the selection lists that users can extend, such as causes of death. */
export function EditableListsScreen() {
  const t = useTranslate();
  const navigation = useNavigation();
  return (
    <Screen header={<Header title={t('CONFIGURATION')} onBack={navigation.goBack} />}>
      <Banner text={t('CONFIGURATION_SETUP')} />
      <View>
        {ENUM_VALUES_ARRAY.map((kind) => (
          <RecordListRow
            key={kind}
            title={t(kind)}
            onPress={() => openRoute('ConfigurationSetup', { enumKey: kind })}
          />
        ))}
      </View>
    </Screen>
  );
}
