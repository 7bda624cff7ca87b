import { useEffect, useState } from 'react';
import { BackHandler, StyleSheet, View } from 'react-native';
import { Header } from '@/components/Header';
import { failureText } from '@/components/hooks/failureText';
import { Screen } from '@/components/Screen';
import { Steps } from '@/components/Steps';
import { addRanch } from '@/core/lists/actions';
import { useTranslate } from '@/localization/i18n';
import { alert } from '@/platform/alert';
import { useAppDispatch, useAppSelector } from '@/store/store';
import { FirstAnimal } from '../animal/FirstAnimal';
import { RanchNameForm } from './RanchNameForm';

/** Takes newcomers to their first animal: the ranch's name, then the animal. */
export function AddRanchScreen() {
  const t = useTranslate();
  const dispatch = useAppDispatch();
  const ranch = useAppSelector(({ user }) => user.ranch);
  const [step, setStep] = useState(0);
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
          <FirstAnimal steps={steps} onBack={() => setStep(0)} />
        </View>
      )}
    </>
  );
}

const styles = StyleSheet.create({
  shown: { flex: 1 },
  away: { display: 'none' },
});
