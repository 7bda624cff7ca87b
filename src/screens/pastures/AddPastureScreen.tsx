import { useNavigation } from '@react-navigation/native';
import { useEffect, useState } from 'react';
import { FormButtons } from '@/components/FormButtons';
import { FormFields } from '@/components/fields/FormFields';
import { useFormChanged } from '@/components/fields/useFormChanged';
import { Header } from '@/components/Header';
import { useActionRunner } from '@/components/hooks/useActionRunner';
import { useReportTimeOnScreen } from '@/components/hooks/useReportTimeOnScreen';
import { useUnsavedChangesGuard } from '@/components/hooks/useUnsavedChangesGuard';
import { useDevicePosition } from '@/components/maps/useDevicePosition';
import { Screen } from '@/components/Screen';
import { ConfirmSheet } from '@/components/sheets/ConfirmSheet';
import { OFFBOARDING_EVENT_INFO } from '@/constants/analyticsEventsOfSignedInUsers';
import { findPastureOwnershipById } from '@/constants/pastureOwnershipChoices';
import { getPastures, savePasture } from '@/core/pastures/pastureList';
import { useTranslate } from '@/localization/i18n';
import { sendPastureAddedEvent } from '@/services/analytics/sendFeatureUsageEvents';
import { useOnline } from '@/store/ranchDataHooks';
import type { BackNavigationResult } from '@/store/recordTypes';
import { type Dispatch, type State, useAppDispatch } from '@/store/store';
import { drawingReducer } from './outlineDrawing';
import type { PastureFormValues } from './pastureFields';
import { usePastureForm } from './usePastureForm';

/**
 * Stores in the Redux store what the user has done on a screen that is about to close. The screen
 * to which the user returns reads it.
 */
const getBackNavigation =
  (changes: BackNavigationResult) => (dispatch: Dispatch, getState: () => State) =>
    dispatch({
      type: 'GET_NAVIGATION_SUCCESS',
      payload: { ...getState().enums.backNavigation, ...changes },
    });

/** Form for adding a pasture. After saving, the user can add another one. */
export function AddPastureScreen() {
  const t = useTranslate();
  const dispatch = useAppDispatch();
  const navigation = useNavigation();
  const online = useOnline();
  const { form, fields, request, touchingMap } = usePastureForm(useDevicePosition());
  const { attempt, busy, toast } = useActionRunner();
  const [added, setAdded] = useState(false);
  useReportTimeOnScreen(OFFBOARDING_EVENT_INFO.pasture_time);
  useEffect(() => {
    dispatch(getBackNavigation({ isPasture: false }));
    // Loads the pastures from the server, so that the form also rejects the names of pastures that
    // were added on another phone.
    dispatch(getPastures()).catch(console.log);
    // Tells the dashboard of a new ranch to show the next setup step when this screen closes.
    return () => void dispatch(getBackNavigation({ isPasture: true }));
  }, [dispatch]);
  const guard = useUnsavedChangesGuard({ unsaved: useFormChanged(form) && !added });

  const add = form.submit(async (values: PastureFormValues) => {
    const record = request(values);
    const done = await attempt('screens => AddNewPasture => runAddPasture Exception Error:', () =>
      dispatch(savePasture(record, undefined, form.getIdempotencyKey(values.NAME))),
    );
    if (!done) return;
    const ownership = findPastureOwnershipById(values.TYPES);
    sendPastureAddedEvent(
      values.NAME,
      ownership ? t(ownership.text) : '',
      String(record.acres ?? ''),
    );
    setAdded(true);
  });
  const addAnother = () => {
    setAdded(false);
    const { POLYGON, ...values } = form.getValues();
    const emptyOutline = drawingReducer(POLYGON, { type: 'clear' });
    form.reset({ ...values, NAME: '', ACRES: '', POLYGON: emptyOutline });
    form.scrollRef.current?.scrollTo({ y: 0, animated: false });
  };

  return (
    <Screen
      header={<Header title={t('ADD_PASTURE')} onBack={guard.goBack} />}
      footer={
        <FormButtons
          onCancel={guard.cancel}
          onSave={add}
          saveLabel={t('ADD')}
          loading={busy}
          offline={!online}
        />
      }
      toast={toast}
      scrollRef={form.scrollRef}
      saving={busy}
      scrollLocked={touchingMap}
    >
      <FormFields form={form} fields={fields} />
      <ConfirmSheet
        open={added}
        staysOpen
        title={t('ADD_MORE_PASTURE')}
        message={t('DO_YOU_WANT_TO_ADD_MORE_PASTURE')}
        confirmLabel={t('YES')}
        cancelLabel={t('BACK_TO_PASTURES')}
        onConfirm={addAnother}
        onClose={navigation.goBack}
      />
      {guard.confirmSheet}
    </Screen>
  );
}
