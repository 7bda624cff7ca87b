import { cardLines } from '@/core/animals/cardLines';
import { useTranslate } from '@/localization/i18n';
import { useActivityTypes, useUnits } from '@/store/hooks';
import type { ActivityType, Animal } from '@/store/rows';
import { iconNamed } from '../icons/iconNamed';
import { Chip, Chips } from '../records/Chip';

interface Props {
  animal: Partial<Animal>;
  /** By its number at the back end. */
  activity: Pick<ActivityType, 'sv_id'>;
  dashboard?: boolean;
}

/** What helps to choose an animal for an activity: its age, its weight, when that was last done. */
export function CardLines({ animal, activity, dashboard = false }: Props) {
  const t = useTranslate();
  const units = useUnits();
  const type = useActivityTypes().find(({ sv_id }) => sv_id === activity.sv_id);
  const lines = cardLines(animal, type, units, t, dashboard ? 'dashboard' : 'list');
  if (lines.length === 0) return null;
  return (
    <Chips>
      {lines.map(({ icon, label, text }) => (
        <Chip key={label + text} icon={iconNamed(icon ?? '')} label={label} text={text} />
      ))}
    </Chips>
  );
}
