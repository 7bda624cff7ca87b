import { useFormFields } from '@/components/fields/FormFields';
import type { SheetProps } from '@/components/sheets/BottomSheet';
import { FilterSheet } from '@/components/sheets/FilterSheet';
import { PASTURE_MAINTENANCE_TYPES } from '@/constants/pastureOwnershipChoices';
import { useTranslate } from '@/localization/i18n';
import { toChoices } from '@/localization/translateChoices';
import type { Translate } from '@/localization/translationKey';
import { useAppDispatch, useAppSelector } from '@/store/store';

/** Id of the choice that shows the pastures of all types of ownership. */
const ALL = 0;

/** Returns the types of ownership by which users can filter pastures. */
const PASTURE_TYPES = (t: Translate) => [
  ...toChoices(t, [ALL, 'ALL']),
  ...PASTURE_MAINTENANCE_TYPES(t),
];

/** Bottom sheet for filtering the list of pastures by ownership, such as owned or leased. */
export function OwnershipFilter({ open, onClose }: SheetProps) {
  const t = useTranslate();
  const dispatch = useAppDispatch();
  const applied = useAppSelector(({ enums }) => enums.defaultPastureFilter);
  const form = useFormFields({ defaultValues: { TYPES: applied } });
  const apply = (ownership: number) =>
    dispatch({ type: 'ASSERT_PASTURE_FILTER_SUCCESS', payload: ownership });
  return (
    <FilterSheet
      open={open}
      onClose={onClose}
      title={t('FILTERS')}
      form={form}
      fields={[
        {
          name: 'TYPES',
          label: 'TYPE',
          control: 'pills',
          options: PASTURE_TYPES(t),
          required: true,
        },
      ]}
      onApply={({ TYPES }) => {
        apply(TYPES);
        onClose('button');
      }}
      onClear={() => {
        form.reset({ TYPES: ALL });
        apply(ALL);
      }}
    />
  );
}
