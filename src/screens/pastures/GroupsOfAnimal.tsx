import { StyleSheet, View } from 'react-native';
import { AnimalTypeChip } from '@/components/animals/AnimalCard';
import { EarTagPill } from '@/components/animals/EarTag';
import { joinTexts } from '@/components/capitalization';
import { Icon } from '@/components/icons/Icon';
import { RecordListRow } from '@/components/records/RecordListRow';
import { BottomSheet, type SheetProps } from '@/components/sheets/BottomSheet';
import { runAfterSheetClosed } from '@/components/sheets/sheetQueue';
import { Text } from '@/components/Text';
import { Touchable } from '@/components/Touchable';
import { cornerRadius, size, spacing, themeColors } from '@/components/theme';
import type { IdAndName } from '@/database/tables/jsonColumnContents';
import { useTranslate } from '@/localization/i18n';
import { useCattleGroups } from '@/store/ranchDataHooks';
import type { Animal } from '@/store/recordTypes';
import { parseJsonOr, renderLimitedText } from '@/utils/texts';
import { openRoute } from '../navigation';

const VISIBLE_GROUP_COUNT = 2;
const MAX_NAME_LENGTH = 12;

const groupsOf = ({ cattleGroups }: Animal) => parseJsonOr<IdAndName[]>(cattleGroups, []);

/**
 * Returns two functions for a cattle group: one finds its current name, the other opens its screen.
 */
function useGroupLinks() {
  const groups = useCattleGroups();
  const nameOf = ({ id, name }: IdAndName) =>
    groups.find(({ sv_id }) => sv_id === Number(id))?.name ?? name;
  return {
    nameOf,
    open: (group: IdAndName) =>
      openRoute('GroupDetail', { seletedGroup: { sv_id: Number(group.id), name: nameOf(group) } }),
  };
}

interface Props {
  animal: Animal;
  /**
   * Called when the user wants to see all cattle groups of the animal. This component shows only
   * the first ones.
   */
  onMore: () => void;
}

/** Links to the cattle groups of an animal. If there are many, it shows only the first ones. */
export function AnimalGroups({ animal, onMore }: Props) {
  const t = useTranslate();
  const { nameOf, open } = useGroupLinks();
  const groups = groupsOf(animal);
  const hiddenCount = groups.length - VISIBLE_GROUP_COUNT;
  return (
    <View style={styles.groups}>
      <View style={styles.caption}>
        <Icon name="group" size={20} color={themeColors.quiet} />
        <Text variant="caption">{t('GROUPS')}</Text>
      </View>
      {groups.length === 0 && <Text variant="caption">{t('EMPTY_ANIMAL_GROUP')}</Text>}
      {groups.slice(0, VISIBLE_GROUP_COUNT).map((group) => (
        <Touchable
          key={group.id}
          aria-label={nameOf(group)}
          onPress={() => open(group)}
          style={styles.link}
        >
          <Text variant="caption" color={themeColors.link}>
            {renderLimitedText(nameOf(group), MAX_NAME_LENGTH)}
          </Text>
          <Icon name="right" size={18} color={themeColors.link} />
        </Touchable>
      ))}
      {hiddenCount > 0 && (
        <Touchable
          aria-label={`+${hiddenCount}, ${t('GROUPS')}`}
          onPress={onMore}
          style={styles.link}
        >
          <Text variant="caption" color={themeColors.link}>{`+${hiddenCount}`}</Text>
        </Touchable>
      )}
    </View>
  );
}

/** Bottom sheet with links to all cattle groups of an animal. */
export function GroupsOfAnimalSheet({ animal, ...sheet }: SheetProps & Pick<Props, 'animal'>) {
  const t = useTranslate();
  const { nameOf, open } = useGroupLinks();
  const groups = groupsOf(animal);
  return (
    <BottomSheet {...sheet} title={t('GROUPS')}>
      <View style={styles.head}>
        <AnimalTypeChip animal={animal} />
        <EarTagPill animal={animal} />
      </View>
      <Text>{joinTexts(t('ANIMAL_BELONGS_TO'), String(groups.length), t('GROUPS'))}</Text>
      {groups.map((group) => (
        <RecordListRow
          key={group.id}
          title={nameOf(group)}
          onPress={() => {
            runAfterSheetClosed(() => open(group));
            sheet.onClose('button');
          }}
        />
      ))}
    </BottomSheet>
  );
}

const styles = StyleSheet.create({
  groups: { flexDirection: 'row', flexWrap: 'wrap', alignItems: 'center', gap: spacing.s },
  caption: { flexDirection: 'row', alignItems: 'center', gap: spacing.xs },
  link: {
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'center',
    gap: spacing.xs,
    minWidth: size.touch,
    minHeight: size.touch,
    paddingHorizontal: spacing.m,
    borderWidth: 1,
    borderColor: themeColors.edge,
    borderRadius: cornerRadius.full,
  },
  head: { flexDirection: 'row', alignItems: 'center', gap: spacing.m, paddingBottom: spacing.m },
});
