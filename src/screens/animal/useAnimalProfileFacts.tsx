import { StyleSheet, View } from 'react-native';
import { isAppInEnglish } from '@/components/capitalization';
import { findSelectedName } from '@/components/fields/listItemIdsAndNames';
import type { Fact } from '@/components/records/FactTable';
import { Text } from '@/components/Text';
import { cornerRadius, spacing, themeColors } from '@/components/theme';
import {
  animalStatusColor,
  animalTypeIds,
  breedStatusIds,
  ownerShipIds,
  statusIds,
} from '@/constants/animals';
import { getDisplayedAnimalType, isCalf, isSteer } from '@/core/animals/animalTraits';
import type { IdAndName } from '@/database/tables/jsonColumnContents';
import { useTranslate } from '@/localization/i18n';
import { useChoiceListWithDeleted, usePastures, useUnits } from '@/store/ranchDataHooks';
import type { Animal } from '@/store/recordTypes';
import { getAgeInWords } from '@/utils/ageAndTimeAgoTexts';
import { timestampToDateTime } from '@/utils/formatDates';
import { formatMeasure, formatMoney } from '@/utils/numbers';
import type { DateValue } from '@/utils/parseDates';
import { parseJsonOr } from '@/utils/texts';

/** Formats the serial number of an animal with at least four digits. */
const formatNumberToFourDigits = (value: number) => String(value).padStart(4, '0');

const { Cow, Calf, replacementHeifer } = animalTypeIds;

/**
 * Returns the labels and values for an animal's profile, as one list for each card on the screen.
 */
export function useAnimalProfileFacts(animal: Animal): (Fact | false)[][] {
  const t = useTranslate();
  const { WeightUnit, CurrencyUnit } = useUnits();
  const pastures = usePastures();
  const castrations = useChoiceListWithDeleted('ActivityCastrationType');
  const vendors = useChoiceListWithDeleted('FinanceVendor');
  const breeds = useChoiceListWithDeleted('Breed');
  const deathCauses = useChoiceListWithDeleted('DeathCause');
  const weight = (value: number | null) =>
    Number(value) > 0 ? formatMeasure(value, WeightUnit) : undefined;
  const day = (date: DateValue) => timestampToDateTime(date);

  const type = animal.animalTypeId;
  const isDead = animal.animalStatusId === statusIds.Dead;
  const causes = parseJsonOr<IdAndName[]>(animal.deathCauses, []);
  const isBought = animal.animalOwnershipTypeId === ownerShipIds.Purchased;
  const isRaised = animal.animalOwnershipTypeId === ownerShipIds.Raised;
  const isWeaned = Boolean(animal.weaningDate || animal.weaningWeight);

  const identity = [
    { label: t('VISUAL_ID'), value: animal.visualId },
    {
      label: t('SERIAL_NUMBER'),
      value: animal.serialNumber ? formatNumberToFourDigits(animal.serialNumber) : undefined,
    },
    { label: t('EID'), value: animal.eid },
    { label: t('EAR_TAG_COLOR'), value: <Color code={animal.colorCode} name={animal.color} /> },
    { label: t('CATTLE_NAME'), value: animal.name },
    {
      label: t('TYPE'),
      value: isCalf(animal) ? animal.animalType : getDisplayedAnimalType(animal),
    },
    isCalf(animal) && { label: t('SEX'), value: animal.animalGender },
    (type === Cow || type === Calf) && {
      label: t('BREEDING_STATUS'),
      value: animal.breedStatusName,
    },
    (type === Cow || type === Calf || type === replacementHeifer) &&
      animal.breedStatusId === breedStatusIds.Pregnant && {
        label: t('EXPECTED_CALVING_DATE'),
        value: day(animal.expectedCalvingDate),
      },
    { label: t('STATUS'), value: <Status animal={animal} /> },
  ];
  const place = [
    // The animal's own copy of the name is outdated after a user has renamed the breed.
    { label: t('BREED'), value: findSelectedName(breeds, animal.breedId) || animal.breed },
    { label: t('PASTURE'), value: findSelectedName(pastures, animal.pastureId) },
    { label: t('CATTLE_GROUP'), value: animal.multiGroupNames?.join(', ') },
  ];
  const death = [
    { label: t('DEATH_DATE'), value: day(animal.deathCauseDate) },
    {
      label: `${t('DEATH_CAUSE')}${causes.length > 1 && isAppInEnglish() ? t('s') : ''}`,
      value: causes.map(({ id, name }) => findSelectedName(deathCauses, id) || name).join(', '),
    },
  ];
  const castration = [
    { label: t('CASTRATION_DATE'), value: day(animal.castrationDate) },
    { label: t('CASTRATION_TYPE'), value: findSelectedName(castrations, animal.castrationTypeId) },
  ];
  const birth = [
    { label: t('BIRTH_DATE'), value: day(animal.birthDate) },
    {
      label: t('AGE'),
      value: animal.birthDate ? getAgeInWords(animal.birthDate) : undefined,
    },
    { label: t('CONCEPTION'), value: animal.animalConceptionType },
    { label: t('SIRE'), value: animal.sireVisualId },
    { label: t('DAM'), value: animal.damVisualId },
    { label: t('BIRTH_WEIGHT'), value: weight(animal.birthWeight) },
    { label: t('CURRENT_WEIGHT'), value: weight(animal.weight) },
  ];
  const weaning = [
    { label: t('WEANING_STATUS'), value: t(isWeaned ? 'WEANED' : 'UNWEANED') },
    { label: t('WEANING_DATE'), value: day(animal.weaningDate) },
    { label: t('WEANING_WEIGHT'), value: weight(animal.weaningWeight) },
  ];
  const yearling = [
    { label: t('YEARLING_DATE'), value: day(animal.yearlingDate) },
    { label: t('YEARLING_WEIGHT'), value: weight(animal.yearlingWeight) },
  ];
  const ownership = [
    { label: t('OWNERSHIP'), value: animal.animalOwnershipType },
    isRaised && { label: t('OWNERS_NAME'), value: animal.ownersName },
    isBought && { label: t('PURCHASE_DATE'), value: day(animal.purchaseDate) },
    isBought && {
      label: t('PURCHASE_PRICE'),
      value: animal.purchasePrice ? formatMoney(animal.purchasePrice, CurrencyUnit) : undefined,
    },
    isBought && { label: t('PURCHASE_WEIGHT'), value: weight(animal.purchaseWeight) },
    isBought && {
      label: t('SUPPLIER_NAME'),
      value: findSelectedName(vendors, animal.financeVendorId),
    },
    { label: t('NOTES'), value: animal.notes, long: true },
  ];
  return [
    identity,
    place,
    ...(isDead ? [death] : []),
    ...(isSteer(animal) && !isDead ? [castration] : []),
    birth,
    weaning,
    yearling,
    ownership,
  ];
}

const Color = ({ code, name }: { code: string | null; name: string | null }) => (
  <View
    role="img"
    aria-label={name ?? undefined}
    style={[styles.color, { backgroundColor: code || themeColors.page }]}
  />
);

const Status = ({ animal }: { animal: Animal }) => (
  <View style={styles.status}>
    <View style={[styles.dot, { backgroundColor: animalStatusColor(animal.animalStatusId) }]} />
    <Text color={themeColors.title}>{animal.animalStatus}</Text>
  </View>
);

const styles = StyleSheet.create({
  color: {
    width: 18,
    height: 18,
    borderWidth: 1,
    borderColor: themeColors.edge,
    borderRadius: cornerRadius.full,
  },
  status: { flexDirection: 'row', alignItems: 'center', gap: spacing.s },
  dot: { width: 8, height: 8, borderRadius: cornerRadius.full },
});
