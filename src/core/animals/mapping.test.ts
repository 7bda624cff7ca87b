import { formatDate } from '@/utils/formatDates';
import { setTimeZone } from '../../../tests/helpers/timeZones';
import { AnimalModel } from './convertAnimalFormToRequest';
import { AnimalMapDTOTOModel } from './mapping';

afterEach(() => setTimeZone());

test.each(['Pacific/Honolulu', 'America/Los_Angeles', 'Europe/Berlin'])(
  'the dates of an animal stay the same if the phone moves from Denver to %s',
  (elsewhere) => {
    setTimeZone('America/Denver');
    const home = AnimalMapDTOTOModel({
      birthDate: '2025-07-02T05:30:00.000Z',
      weaningDate: '2026-03-05T00:00:00',
    });
    const days = ({ birthDate, weaningDate }: typeof home) =>
      [birthDate, weaningDate].map(formatDate);
    expect(days(home)).toEqual(['01 Jul, 2025', '05 Mar, 2026']);

    setTimeZone(elsewhere);
    expect(days(home)).toEqual(['01 Jul, 2025', '05 Mar, 2026']);
    const saved = AnimalModel({ BIRTH_DATE: home.birthDate, WAENING_DATE: home.weaningDate });

    setTimeZone('America/Denver');
    expect(days(AnimalMapDTOTOModel(saved as object))).toEqual(['01 Jul, 2025', '05 Mar, 2026']);
  },
);
