import { useNavigation } from '@react-navigation/native';
import type { NativeStackNavigationProp } from '@react-navigation/native-stack';
import { type ComponentType, type ReactNode, useEffect, useState } from 'react';
import { BackHandler, StyleSheet, View } from 'react-native';
import { Header } from '@/components/Header';
import { failureText } from '@/components/hooks/failureText';
import { Screen } from '@/components/Screen';
import { Steps } from '@/components/Steps';
import { addRanch } from '@/core/lists/actions';
import { useTranslate } from '@/localization/i18n';
import { alert } from '@/platform/alert';
import { useAppDispatch, useAppSelector } from '@/store/store';
import { RanchNameForm } from './RanchNameForm';

/** How long the form's success message can be read. */
const READ_MS = 1000;

export interface FirstAnimalProps {
  /** How far the set-up is, above the form. */
  steps: ReactNode;
  /** The animal is in the herd: nothing can be saved twice. */
  saved: boolean;
  onBack: () => void;
  onAdded: () => void;
}

interface Props {
  /** The form that animals are added with everywhere. */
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
  const first = step === 0;
  const steps = <Steps labels={[t('STEP_1'), t('STEP_2')]} current={step} />;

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
  const submitName = async (name: string) => {
    if (ranchId) return setStep(1);
    // The keyboard's last key asks again, whatever the button shows.
    if (busy) return;
    setBusy(true);
    try {
      await dispatch(addRanch(name.trimStart()));
    } catch (failure) {
      console.log('promise->failure', failure);
      alert(t('WARNING'), failureText(failure), [{ text: t('OK') }]);
    } finally {
      setBusy(false);
    }
  };

  return (
    <>
      <View style={first ? styles.shown : styles.away}>
        <Screen header={<Header title={t('ADD_RANCH')} />}>
          {steps}
          <RanchNameForm value={ranch?.name ?? ''} loading={busy} onSubmit={submitName} />
        </Screen>
      </View>
      {/* Once it is there it stays, so that going back loses nothing. */}
      {ranchId && (
        <View style={first ? styles.away : styles.shown}>
          <AnimalStep
            steps={steps}
            saved={saved}
            onBack={() => setStep(0)}
            onAdded={() => {
              dispatch({ type: 'LOCALLY_ANIMALCOUNT_ADD' });
              setSaved(true);
            }}
          />
        </View>
      )}
    </>
  );
}

const styles = StyleSheet.create({
  shown: { flex: 1 },
  away: { display: 'none' },
});
