import {
  calculateWeightOnDay,
  type DemoAnimal,
  type DemoFarm,
  findAnimalsOnRanch,
  getIdsOfAnimals,
  moveToCattleGroup,
  moveToPasture,
} from './demoHerd';

/** Returns the request fields for an activity that weighs these animals. */
const weighingFields = ({ dates }: DemoFarm, day: number, animals: DemoAnimal[]) => ({
  animals: animals.map((animal) => ({
    animalId: animal.id,
    date: dates.utc(day, 9),
    weight: String(calculateWeightOnDay(day, animal)),
  })),
  activityPerformDate: dates.utc(day, 9),
});

export const weanCalves = (farm: DemoFarm, day: number) => {
  const calves = findAnimalsOnRanch(farm).filter(
    ({ isWeaned, born }) => !isWeaned && day - born >= 70,
  );
  if (calves.length === 0) return;
  for (const calf of calves) calf.isWeaned = true;
  const body = { ...weighingFields(farm, day, calves), udderScoreId: null };
  farm.recorder.record('weaning', day, farm.staff.manager, body);
};

/** Records the castration of bull calves. One of 17 bull calves is not castrated. */
export const castrateCalves = (farm: DemoFarm, day: number) => {
  const { recorder, dates, staff } = farm;
  const calves = findAnimalsOnRanch(farm).filter(
    ({ id, isFemale, isCastrated, born }) =>
      !isFemale && !isCastrated && day - born >= 40 && id % 17 !== 0,
  );
  if (calves.length === 0) return;
  for (const calf of calves) calf.isCastrated = true;
  recorder.record('castration', day, staff.manager, {
    date: dates.utc(day, 11),
    animals: getIdsOfAnimals(calves),
    activityContactId: staff.manager,
    activityCastrationTypeId: 2,
  });
};

export const weighAndPromoteYearlings = (farm: DemoFarm, day: number) => {
  const { recorder, dates, staff } = farm;
  const yearlings = findAnimalsOnRanch(farm).filter(
    ({ isYearling, born }) => !isYearling && day - born >= 365,
  );
  if (yearlings.length === 0) return;
  for (const yearling of yearlings) yearling.isYearling = true;
  recorder.record('yearling', day, staff.manager, weighingFields(farm, day, yearlings));
  const heifers = getIdsOfAnimals(yearlings.filter(({ isFemale }) => isFemale));
  if (heifers.length > 0) {
    recorder.recordForm('PromoteToReplacementHeiferActivityForm', day, staff.owner, heifers, {
      PromotionTypeId: 3,
    });
    moveToCattleGroup(farm, day, 'Heifers', heifers);
    moveToPasture(farm, day, 'Heifer Hill', heifers, 1);
  }
  const bulls = getIdsOfAnimals(
    yearlings.filter(({ isFemale, isCastrated }) => !isFemale && !isCastrated),
  );
  if (bulls.length > 0) {
    const promotionDate = dates.utc(day, 11);
    recorder.record('promotion', day, staff.owner, {
      animals: bulls,
      promotionType: 1,
      promotionDate,
    });
    moveToCattleGroup(farm, day, 'Bulls', bulls);
  }
};

export const weighYoungstock = (farm: DemoFarm, day: number) => {
  const youngstock = findAnimalsOnRanch(farm).filter(
    ({ isWeaned, born }) => isWeaned && day - born < 600,
  );
  if (youngstock.length === 0) return;
  farm.recorder.record(
    'weight-measurement',
    day,
    farm.staff.milker,
    weighingFields(farm, day, youngstock),
  );
};

export const weighCows = (farm: DemoFarm, day: number) => {
  const cows = findAnimalsOnRanch(farm).filter(({ born }) => day - born >= 600);
  farm.recorder.record(
    'weight-measurement',
    day,
    farm.staff.milker,
    weighingFields(farm, day, cows),
  );
};
