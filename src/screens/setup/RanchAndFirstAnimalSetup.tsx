import { useIsFocused } from '@react-navigation/native';
import { useEffect, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { Button } from '@/components/Button';
import { Header } from '@/components/Header';
import { toErrorMessage } from '@/components/hooks/toErrorMessage';
import { Screen } from '@/components/Screen';
import { StepIndicator } from '@/components/StepIndicator';
import { addRanch } from '@/core/session/accountRequests';
import { signOutOrShowAlert } from '@/core/session/signOut';
import { useTranslate } from '@/localization/i18n';
import { alert } from '@/platform/alert';
import { useBackButton } from '@/platform/backButton';
import { useAppDispatch, useAppSelector } from '@/store/store';
import { FirstAnimalForm } from '../animal/FirstAnimalForm';
import { RanchNameForm } from './RanchNameForm';

/**
 * Setup of a new ranch after the sign-up. The user enters the ranch's name, then its first animal.
 */
export function AddRanchScreen() {
  const t = useTranslate();
  const dispatch = useAppDispatch();
  const ranch = useAppSelector(({ user }) => user.ranch);
  const [step, setStep] = useState(0);
  const [busy, setBusy] = useState(false);
  const isFirstStep = step === 0;
  const stepIndicator = <StepIndicator labels={[t('STEP_1'), t('STEP_2')]} current={step} />;

  const ranchId = ranch?.id;
  useEffect(() => {
    if (ranchId) setStep(1);
  }, [ranchId]);

  useBackButton(useIsFocused(), () => setStep(0));

  /**
   * Saves the ranch's name. If that fails, an alert shows the error, and the typed name stays in
   * the form.
   */
  const submitName = async (name: string) => {
    if (ranchId) return setStep(1);
    // The return key of the keyboard submits the form even if the submit button is disabled.
    if (busy) return;
    setBusy(true);
    try {
      await dispatch(addRanch(name.trimStart()));
    } catch (failure) {
      console.log('promise->failure', failure);
      alert(t('WARNING'), toErrorMessage(failure), [{ text: t('OK') }]);
    } finally {
      setBusy(false);
    }
  };

  return (
    <>
      <View style={isFirstStep ? styles.shown : styles.away}>
        <Screen header={<Header title={t('ADD_RANCH')} />}>
          {stepIndicator}
          <RanchNameForm value={ranch?.name ?? ''} loading={busy} onSubmit={submitName} />
          {/* For users who have chosen the wrong Google or Apple account: this screen has no menu. */}
          <Button
            look="quiet"
            label={t('SIGN_OUT')}
            disabled={busy}
            onPress={() => dispatch(signOutOrShowAlert())}
          />
        </Screen>
      </View>
      {/* The form for the first animal stays mounted when users go back to the name of the ranch,
          so that its values are not lost. */}
      {ranchId && (
        <View style={isFirstStep ? styles.away : styles.shown}>
          <FirstAnimalForm steps={stepIndicator} onBack={() => setStep(0)} />
        </View>
      )}
    </>
  );
}

const styles = StyleSheet.create({
  shown: { flex: 1 },
  away: { display: 'none' },
});
