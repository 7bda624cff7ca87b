import { decision } from '@/constants/analyticsPropertyValues';
import { OWNERSHIP_OPTION } from '@/constants/createPurchasedOrRaisedChoices';
import { t } from '@/localization/i18n';
import { store } from '@/store/store';
import { getLocalDateTime } from '@/utils/formatDatesForDisplay';
import { sendEventWithRecord } from './sendFeatureUsageEvents';

type AnimalForm = {
  readonly [Field in
    | 'TYPE'
    | 'STATUS'
    | 'BREED'
    | 'PASTURE'
    | 'CATTLE_GROUPS'
    | 'OWNERSHIP'
    | 'EAR_TAG_COLOR_ID'
    | 'VISUAL_ID'
    | 'EID']?: unknown;
};

/**
 * Sends an analytics event after an animal was saved: `createAnimalEvent(form, { isNew: true,
 * count: animals.length })`.
 */
export function createAnimalEvent(
  form: AnimalForm,
  { isNew, count }: { isNew: boolean; count: number },
) {
  const { commonEnum, enums, animal } = store.getState();
  const { AnimalType, AnimalStatus, Breed } = commonEnum.commonEnum;
  const findName = (list: readonly { sv_id: unknown; name: unknown }[] = [], id: unknown) =>
    list.find(({ sv_id }) => sv_id === id)?.name;
  const groups = [form.CATTLE_GROUPS ?? []].flat();
  return sendEventWithRecord(isNew ? 'added_animal' : 'updated_animal', {
    added_animal_date: getLocalDateTime(new Date()),
    added_animal_type: findName(AnimalType, form.TYPE),
    added_animal_status: findName(AnimalStatus, form.STATUS),
    added_animal_breed: findName(Breed, form.BREED),
    added_animal_pasture: findName(enums.pastures, form.PASTURE),
    added_animal_groups: enums.cattleGroups
      .filter(({ sv_id }) => groups.includes(sv_id))
      .map((group) => group.name),
    added_animal_ownership: findName(OWNERSHIP_OPTION(t), form.OWNERSHIP),
    added_animal_is_first_animal: count > 1 ? decision.NO : decision.YES,
    added_animal_ear_tag_color: findName(animal.earTagColors, form.EAR_TAG_COLOR_ID),
    added_animal_ear_tag_id: form.VISUAL_ID,
    added_animal_electronic_id: form.EID,
  });
}
