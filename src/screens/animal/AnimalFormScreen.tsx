import { type ReactNode, useState } from 'react';
import { StyleSheet } from 'react-native';
import { FormButtons } from '@/components/FormButtons';
import { FormFields } from '@/components/fields/FormFields';
import { Header } from '@/components/Header';
import { Icon } from '@/components/icons/Icon';
import { PicturesField } from '@/components/pictures/PicturesField';
import { Screen } from '@/components/Screen';
import { ConfirmSheet } from '@/components/sheets/ConfirmSheet';
import { Text } from '@/components/Text';
import { Touchable } from '@/components/Touchable';
import { size, spacing, themeColors } from '@/components/theme';
import { OFFBOARDING_EVENT_INFO } from '@/constants/analyticsEventsOfSignedInUsers';
import { useTranslate } from '@/localization/i18n';
import { getOffBoarding } from '@/services/analytics/trackEvent';
import { useOnline } from '@/store/ranchDataHooks';
import { openRoute } from '../navigation';
import { useMainAnimalFields } from './animalFields';
import { useFieldsHiddenAtFirst } from './animalFieldsHiddenAtFirst';
import type { AnimalFormState } from './useAnimalForm';

interface Props {
  title: string;
  animal: AnimalFormState;
  onSave: () => unknown;
  saveLabel?: string;
  /** Called by the buttons "Back" and "Cancel". Without it, they go back one screen. */
  onLeave?: () => void;
  /** Content above the form fields. */
  top?: ReactNode;
  /** Bottom sheets that open after the animal was saved. */
  children?: ReactNode;
}

/** Screen with the form of an animal. Optional fields are hidden until the user asks for them. */
export function AnimalFormScreen({
  title,
  animal,
  onSave,
  saveLabel,
  onLeave,
  top,
  children,
}: Props) {
  const t = useTranslate();
  const online = useOnline();
  /**
   * `undefined` until the user shows the optional form fields for the first time. Afterwards, these
   * fields are also validated and saved while they are hidden.
   */
  const [open, setOpen] = useState<boolean>();
  const { form, context, busy, guard } = animal;
  const cancel = () => {
    getOffBoarding(OFFBOARDING_EVENT_INFO.animal_cancel);
    (onLeave ?? guard.cancel)();
  };

  return (
    <Screen
      header={<Header title={title} onBack={onLeave ?? guard.goBack} />}
      footer={
        <FormButtons
          saveLabel={saveLabel}
          onSave={onSave}
          onCancel={cancel}
          loading={busy}
          saved={animal.finished}
          offline={context.mode !== 'calf' && !online}
        />
      }
      toast={animal.toast}
      scrollRef={form.scrollRef}
      saving={animal.saving}
    >
      {top}
      <FormFields form={form} fields={useMainAnimalFields(context)} />
      {open !== undefined && (
        <MoreInformation animal={animal} unfold={open ? undefined : () => setOpen(true)} />
      )}
      <Touchable aria-expanded={open === true} onPress={() => setOpen(!open)} style={styles.more}>
        <Icon name={open ? 'up' : 'down'} color={themeColors.link} />
        <Text variant="item" color={themeColors.link}>
          {t(open ? 'HIDE_MORE_INFORMATION' : 'ADD_MORE_INFORMATION')}
        </Text>
      </Touchable>
      {guard.confirmSheet}
      <ConfirmSheet
        open={animal.isDuplicateTag}
        onClose={animal.closeDuplicateTag}
        warningIcon
        title={t('DUPLICATE_EAR_TAG')}
        message={t('EAR_TAG_DUPLICATION_WARNING_MESSAGE')}
        confirmLabel={t('GO_TO_PREFERENCES')}
        onConfirm={() => openRoute('RanchPreferences')}
      />
      {children}
    </Screen>
  );
}

interface MoreProps extends Pick<Props, 'animal'> {
  unfold?: () => void;
}

function MoreInformation({ animal, unfold }: MoreProps) {
  const { form, context, pictures, uploads } = animal;
  return (
    <>
      <FormFields form={form} fields={useFieldsHiddenAtFirst(context)} expandSection={unfold} />
      {!unfold && context.mode !== 'calf' && (
        <PicturesField pictures={pictures} uploads={uploads} />
      )}
    </>
  );
}

const styles = StyleSheet.create({
  more: {
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'center',
    gap: spacing.s,
    minHeight: size.touch,
  },
});
