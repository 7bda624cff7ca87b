import { timeZones, travel } from '../../../tests/timeZones';
import { fromWire, toInstant, toStored, toWire } from './taskTime';

afterEach(() => travel());

test.each([...timeZones, 'Asia/Karachi', 'Pacific/Auckland'])(
  'a task keeps its time in %s',
  (zone) => {
    travel(zone);
    for (const wire of ['2026-01-31T23:30:00', '2026-07-05T00:00:00']) {
      const instant = Date.parse(`${wire}Z`);
      const stored = fromWire(wire);
      // Older databases hold the same.
      expect(stored).toBe(new Date(wire).getTime());
      expect([toInstant(stored), toStored(instant), toWire(stored)]).toEqual([
        instant,
        stored,
        wire,
      ]);
      expect(fromWire(`${wire}Z`)).toBe(stored);
    }
  },
);
