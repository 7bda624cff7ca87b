import { FloatingButton } from '@/components/FloatingButton';
import { statusIds } from '@/constants/ids';
import { useTranslate } from '@/localization/i18n';
import type { Animal } from '@/store/rows';
import { openRoute } from './navigation';

/** Leads from animals that are listed together, such as those of a group, to what is done with all of them. */
export function AddActivityButton({ animals }: { animals: readonly Animal[] }) {
  const t = useTranslate();
  const selectedAnimals = animals.filter(
    ({ isDeleted, animalStatusId }) => !isDeleted && animalStatusId === statusIds.Active,
  );
  if (selectedAnimals.length === 0) return null;
  return (
    <FloatingButton
      icon="plus"
      label={t('ADD_ACTIVITY')}
      onPress={() =>
        openRoute('ChooseActivity', {
          selectedAnimals,
          animalIds: selectedAnimals.map(({ sv_id }) => sv_id),
        })
      }
    />
  );
}
