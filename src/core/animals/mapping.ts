import type { NewRow } from '@/database/tableManager';
import type { animal } from '@/database/tables/register';
import type { AnimalRecord } from '@/services/records';
import { getOnlyDate, readDate } from '@/utils/dates';

const time = (text: string | null) => (text ? readDate(text).getTime() : null);

/** A record of the back end as a row of the register. */
export function AnimalMapDTOTOModel(record: AnimalRecord): NewRow<typeof animal> {
  const groups = record.cattleGroups ?? [];
  const causes = record.deathCauses ?? [];
  return {
    visualId: record.visualId ?? '',
    eid: record.eid || '',
    pasture: record.pasture || '',
    pastureId: record.pastureId || 0,
    animalType: record.animalType || '',
    animalTypeId: record.animalTypeId || 0,
    animalGender: record.animalGender || '',
    animalGenderId: record.animalGenderId || 0,
    color: record.color || '',
    colorCode: record.colorCode || '',
    colorId: record.colorId || 0,
    animalStatus: record.animalStatus || '',
    animalStatusId: record.animalStatusId || 0,
    ranch: record.ranch || '',
    ranchId: record.ranchId || 0,
    serialNumber: record.serialNumber || 0,
    breed: record.breed || '',
    breedId: record.breedId || 0,
    animalConceptionType: record.animalConceptionType || '',
    animalConceptionTypeId: record.animalConceptionTypeId || 0,
    animalOwnershipType: record.animalOwnershipType || '',
    animalOwnershipTypeId: record.animalOwnershipTypeId || 0,
    birthDate: time(record.birthDate),
    weaningDate: time(record.weaningDate),
    yearlingDate: time(record.yearlingDate),
    castrationDate: record.castrationDate ? time(getOnlyDate(record.castrationDate)) : null,
    deathCauseDate: time(record.deathCauseDate),
    deathCauseId: record.deathCauseId || 0,
    deathCauseName: record.deathCauseName || '',
    breedStatusId: record.breedStatusId || 0,
    breedStatusName: record.breedStatusName || '',
    purchaseDate: record.purchaseDate ? getOnlyDate(record.purchaseDate) : '',
    weight: record.weight || 0,
    birthWeight: record.birthWeight || 0,
    weaningWeight: record.weaningWeight || 0,
    yearlingWeight: record.yearlingWeight || 0,
    deathCauses: causes.length ? JSON.stringify(causes) : '',
    deathCauseIds: causes.map(({ id }) => id),
    castrationTypeId: record.castrationTypeId || 0,
    purchasePrice: Number(record.purchasePrice) || 0,
    cattleGroups: groups.length ? JSON.stringify(groups) : '',
    cattleGroupId: groups[0]?.id ?? 0,
    multiGroupIds: groups.map(({ id }) => id),
    multiGroupNames: groups.map(({ name }) => name),
    ownersName: record.ownersName ?? '',
    sireVisualId: record.sireName || '',
    damVisualId: record.damName || '',
    sv_id: record.id,
    isDeleted: record.isDeleted === true,
    created_at: time(record.createdOn) ?? Date.now(),
    updated_at: time(record.modifiedOn) ?? Date.now(),
    damId: record.damId || 0,
    sireId: record.sireId || 0,
    expectedCalvingDate: time(record.expectedCalvingDate),
    name: record.name || '',
    notes: record.notes || '',
    media: record.media ?? [],
    purchaseWeight: Number(record.purchaseWeight) || null,
    financeVendorId: record.financeVendorId || null,
  };
}
