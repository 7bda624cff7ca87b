import { useState } from 'react';
import { useFormFields } from '@/components/fields/FormFields';
import { IconButton } from '@/components/IconButton';
import { countFilters, FilterSheet } from '@/components/sheets/FilterSheet';
import { useTranslate } from '@/localization/i18n';
import {
  type AnimalFilters,
  animalFilters,
  setEmptyFiltersToNull,
} from '@/store/defaultListFilters';
import { hiddenFilterNames, useAnimalFilterFields } from './animalFilterFields';

const countUserFilters = (filters: object) =>
  countFilters(filters, [...hiddenFilterNames, 'DELETED_ANIMAL']);

/** Returns a button that opens the filter sheet for a list of animals, and the sheet itself. */
export function useHerdFilterButtonAndSheet(
  filters: AnimalFilters,
  { onFilter, onApplied }: { onFilter: (filters: AnimalFilters) => void; onApplied?: () => void },
) {
  const t = useTranslate();
  const [open, setOpen] = useState(false);
  const form = useFormFields<AnimalFilters>({ defaultValues: filters });
  const fields = useAnimalFilterFields();
  const count = countUserFilters(filters);

  /** Combines the filters that the user has chosen with those that only the app sets. */
  const toAnimalFilters = (userFilters: Partial<AnimalFilters>) => {
    const { ACTIVITY_TABLE_NAME, SELECTED_ANIMALS } = filters;
    return setEmptyFiltersToNull(animalFilters, {
      ...userFilters,
      ACTIVITY_TABLE_NAME,
      SELECTED_ANIMALS,
    });
  };

  return {
    filtered: count > 0,
    button: (
      <IconButton
        icon="filter"
        label={t('FILTERS')}
        badge={count}
        onPress={() => {
          form.reset(filters);
          setOpen(true);
        }}
      />
    ),
    sheet: (
      <FilterSheet
        open={open}
        onClose={() => setOpen(false)}
        title={t('FILTERS')}
        form={form}
        fields={fields}
        onApply={(userFilters) => {
          if (countUserFilters(userFilters) > 0) onApplied?.();
          onFilter(toAnimalFilters(userFilters));
          setOpen(false);
        }}
        onClear={() => {
          form.reset(setEmptyFiltersToNull(animalFilters, {}));
          onFilter(toAnimalFilters({}));
        }}
      />
    ),
  };
}
