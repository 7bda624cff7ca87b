import { drive, type Farm, idsOf, type Life, present, regroup, weightOn } from './farm';

const weighed = ({ dates }: Farm, day: number, animals: Life[]) => ({
  animals: animals.map((animal) => ({
    animalId: animal.id,
    date: dates.utc(day, 9),
    weight: String(weightOn(day, animal)),
  })),
  activityPerformDate: dates.utc(day, 9),
});

export const wean = (farm: Farm, day: number) => {
  const calves = present(farm).filter(({ isWeaned, born }) => !isWeaned && day - born >= 70);
  if (calves.length === 0) return;
  for (const calf of calves) calf.isWeaned = true;
  const body = { ...weighed(farm, day, calves), udderScoreId: null };
  farm.diary.note('weaning', day, farm.staff.manager, body);
};

/** One bull calf in a while is left whole, to be a bull one day. */
export const castrate = (farm: Farm, day: number) => {
  const { diary, dates, staff } = farm;
  const calves = present(farm).filter(
    ({ id, isFemale, isCastrated, born }) =>
      !isFemale && !isCastrated && day - born >= 40 && id % 17 !== 0,
  );
  if (calves.length === 0) return;
  for (const calf of calves) calf.isCastrated = true;
  diary.note('castration', day, staff.manager, {
    date: dates.utc(day, 11),
    animals: idsOf(calves),
    activityContactId: staff.manager,
    activityCastrationTypeId: 2,
  });
};

export const markYearlings = (farm: Farm, day: number) => {
  const { diary, dates, staff } = farm;
  const ones = present(farm).filter(({ isYearling, born }) => !isYearling && day - born >= 365);
  if (ones.length === 0) return;
  for (const one of ones) one.isYearling = true;
  diary.note('yearling', day, staff.manager, weighed(farm, day, ones));
  const heifers = idsOf(ones.filter(({ isFemale }) => isFemale));
  if (heifers.length > 0) {
    diary.fill('PromoteToReplacementHeiferActivityForm', day, staff.owner, heifers, {
      PromotionTypeId: 3,
    });
    regroup(farm, day, 'Heifers', heifers);
    drive(farm, day, 'Heifer Hill', heifers, 1);
  }
  const bulls = idsOf(ones.filter(({ isFemale, isCastrated }) => !isFemale && !isCastrated));
  if (bulls.length > 0) {
    const promotionDate = dates.utc(day, 11);
    diary.note('promotion', day, staff.owner, { animals: bulls, promotionType: 1, promotionDate });
    regroup(farm, day, 'Bulls', bulls);
  }
};

export const weighYoungstock = (farm: Farm, day: number) => {
  const ones = present(farm).filter(({ isWeaned, born }) => isWeaned && day - born < 600);
  if (ones.length === 0) return;
  farm.diary.note('weight-measurement', day, farm.staff.milker, weighed(farm, day, ones));
};

export const weighCows = (farm: Farm, day: number) => {
  const cows = present(farm).filter(({ born }) => day - born >= 600);
  farm.diary.note('weight-measurement', day, farm.staff.milker, weighed(farm, day, cows));
};
