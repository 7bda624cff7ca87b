import { useNavigation } from '@react-navigation/native';
import type { NativeStackNavigationProp } from '@react-navigation/native-stack';
import { type ComponentType, useEffect, useState } from 'react';
import { BackHandler, StyleSheet, View } from 'react-native';
import { Header } from '@/components/Header';
import { Screen } from '@/components/Screen';
import { Steps } from '@/components/Steps';
import { space } from '@/components/theme';
import { addAnimal } from '@/core/animals/actions';
import type { AnimalForm } from '@/core/animals/form';
import { addRanch } from '@/core/lists/actions';
import { useTranslate } from '@/localization/i18n';
import { alert } from '@/platform/alert';
import { getErrorMessage } from '@/services/http/envelope';
import { useAppDispatch, useAppSelector } from '@/store/store';
import { RanchNameForm } from './RanchNameForm';

const STEPS = ['STEP 1', 'STEP 2'];
/** How long the form's success message can be read. */
const READ_MS = 1000;

export interface FirstAnimalProps {
  onSave: (animal: AnimalForm) => Promise<void>;
  onCancel: () => void;
  /** The animal is in the herd: the form says so, and saves no more. */
  saved: boolean;
}

interface Props {
  /** The form that animals are added with everywhere; it brings its own lists. */
  AnimalStep: ComponentType<FirstAnimalProps>;
}

/** Takes newcomers to their first animal: the ranch's name, then the animal. */
export function AddRanchScreen({ AnimalStep }: Props) {
  const t = useTranslate();
  const dispatch = useAppDispatch();
  const navigation = useNavigation<NativeStackNavigationProp<Record<string, undefined>>>();
  const ranch = useAppSelector(({ user }) => user.ranch);
  const [step, setStep] = useState(0);
  const [saved, setSaved] = useState(false);
  const [busy, setBusy] = useState(false);
  const back = () => setStep(0);

  const ranchId = ranch?.id;
  useEffect(() => {
    if (ranchId) setStep(1);
  }, [ranchId]);

  useEffect(() => {
    const pressed = BackHandler.addEventListener('hardwareBackPress', () => {
      setStep(0);
      return true;
    });
    return () => pressed.remove();
  }, []);

  useEffect(() => {
    if (!saved) return;
    const leaving = setTimeout(() => navigation.replace('Drawer'), READ_MS);
    return () => clearTimeout(leaving);
  }, [saved, navigation]);

  /** Tells a failure in a notice of the system's; what was typed stays. */
  const attempt = async (work: () => Promise<unknown>) => {
    setBusy(true);
    try {
      await work();
      return true;
    } catch (failure) {
      console.log('promise->failure', failure);
      alert(t('WARNING'), getErrorMessage(failure), [{ text: t('OK') }]);
      return false;
    } finally {
      setBusy(false);
    }
  };

  const submitName = async (name: string) => {
    if (ranchId) setStep(1);
    else await attempt(() => dispatch(addRanch(name.trimStart())));
  };

  const saveAnimal = async (form: AnimalForm) => {
    if (!(await attempt(() => dispatch(addAnimal(form))))) return;
    dispatch({ type: 'LOCALLY_ANIMALCOUNT_ADD' });
    setSaved(true);
  };

  const first = step === 0;
  return (
    <Screen
      header={
        <Header title={t(first ? 'ADD_RANCH' : 'ADD_ANIMAL')} onBack={first ? undefined : back} />
      }
      loading={busy && !first}
    >
      <Steps labels={STEPS} current={step} />
      {/* Both stay, so that going back loses nothing. */}
      <View style={[styles.step, !first && styles.away]}>
        <RanchNameForm value={ranch?.name ?? ''} loading={busy} onSubmit={submitName} />
      </View>
      <View style={[styles.step, first && styles.away]}>
        <AnimalStep onSave={saveAnimal} onCancel={back} saved={saved} />
      </View>
    </Screen>
  );
}

const styles = StyleSheet.create({
  step: { gap: space.field },
  away: { display: 'none' },
});
