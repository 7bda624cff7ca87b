import {
  connectivityStatus,
  decision,
  EVENTS_WITH_WHOLE_RECORD,
} from '@/constants/analyticsEvents';
import { OWNERSHIP_OPTION } from '@/constants/animals';
import { t } from '@/localization/i18n';
import { store } from '@/store/store';
import { getLocalDateTime } from '@/utils/formatDates';
import { getOffBoarding } from './trackEvent';

/**
 * Values of the property "category" in analytics events: an activity is recorded either for animals
 * or for pastures.
 */
const activityCategory = { animal: 'Animal', pasture: 'Pasture' } as const;

const sendEventWithRecord = (
  event: keyof typeof EVENTS_WITH_WHOLE_RECORD,
  eventDescription: Record<string, unknown>,
) => getOffBoarding({ eventName: EVENTS_WITH_WHOLE_RECORD[event], eventDescription });

/** Sends an analytics event after an activity was saved for `count` animals or pastures. */
export function activityMixpanelEvent(name: string, count: number, isAnimal = true) {
  const { isConnected } = store.getState().network;
  return sendEventWithRecord('performed_activity', {
    performed_activity_name: name,
    performed_activity_category: activityCategory[isAnimal ? 'animal' : 'pasture'],
    performed_activity_date: getLocalDateTime(new Date()),
    performed_activity_internet_status: connectivityStatus[isConnected ? 'online' : 'offline'],
    [isAnimal ? 'performed_activity_animals_count' : 'performed_activity_pastures_count']: count,
  });
}

export const sendPastureAddedEvent = (name: string, ownership: string, size: string) =>
  sendEventWithRecord('added_pasture', {
    pasture_name: name,
    pasture_ownership: ownership,
    pasture_size: size || 0,
  });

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

interface FinanceEventDetails {
  type: string;
  category: string;
  amount: number | string;
  currency: string;
  date: number | string;
}

export const financeLogEvents = ({ type, category, amount, currency, date }: FinanceEventDetails) =>
  sendEventWithRecord('added_finance', {
    added_finance_log_type: type,
    added_finance_log_category: category,
    added_finance_log_amount: amount,
    added_finance_log_currency: currency,
    added_finance_log_date: date,
  });
