import { StyleSheet, View } from 'react-native';
import { AnimalTypeChip } from '@/components/animals/AnimalCard';
import { EarTagPill } from '@/components/animals/EarTag';
import { Icon } from '@/components/icons/Icon';
import { Row } from '@/components/records/Row';
import { BottomSheet, type SheetProps } from '@/components/sheets/BottomSheet';
import { afterSheetClosed } from '@/components/sheets/sheetQueue';
import { Text } from '@/components/Text';
import { Touchable } from '@/components/Touchable';
import { radius, size, space, tone } from '@/components/theme';
import { joinTexts } from '@/components/titleCase';
import { getGroupById } from '@/core/groups/actions';
import type { IdAndName } from '@/database/tables/jsonTypes';
import { useTranslate } from '@/localization/i18n';
import { useGroups } from '@/store/hooks';
import type { Animal } from '@/store/rows';
import { parseJsonOr } from '@/utils/parseJsonOr';
import { renderLimitedText } from '@/utils/texts';
import { openRoute } from '../navigation';

const SHOWN = 2;
const LONGEST = 12;

const groupsOf = ({ cattleGroups }: Animal) => parseJsonOr<IdAndName[]>(cattleGroups, []);

/** The groups by the names they have now, and the way to each. */
function useGroupLinks() {
  const groups = useGroups();
  return {
    nameOf: ({ id }: IdAndName) => groups.find(({ sv_id }) => sv_id === Number(id))?.name ?? '',
    async open({ id }: IdAndName) {
      const group = await getGroupById(Number(id));
      if (group) openRoute('GroupDetail', { seletedGroup: group });
    },
  };
}

interface Props {
  animal: Animal;
  /** Asks for those that have no room here. */
  onMore: () => void;
}

/** The first groups of an animal; each opens its own screen. */
export function AnimalGroups({ animal, onMore }: Props) {
  const t = useTranslate();
  const { nameOf, open } = useGroupLinks();
  const groups = groupsOf(animal);
  const more = groups.length - SHOWN;
  return (
    <View style={styles.groups}>
      <View style={styles.caption}>
        <Icon name="group" size={20} color={tone.quiet} />
        <Text variant="caption">{t('GROUPS')}</Text>
      </View>
      {groups.length === 0 && <Text variant="caption">{t('EMPTY_ANIMAL_GROUP')}</Text>}
      {groups.slice(0, SHOWN).map((group) => (
        <Touchable
          key={group.id}
          aria-label={nameOf(group)}
          onPress={() => open(group)}
          style={styles.link}
        >
          <Text variant="caption" color={tone.link}>
            {renderLimitedText(nameOf(group), LONGEST)}
          </Text>
          <Icon name="right" size={18} color={tone.link} />
        </Touchable>
      ))}
      {more > 0 && (
        <Touchable aria-label={`+${more}, ${t('GROUPS')}`} onPress={onMore} style={styles.link}>
          <Text variant="caption" color={tone.link}>{`+${more}`}</Text>
        </Touchable>
      )}
    </View>
  );
}

/** All the groups of one animal. */
export function AnimalGroupsSheet({ animal, ...sheet }: SheetProps & Pick<Props, 'animal'>) {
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
        <Row
          key={group.id}
          title={nameOf(group)}
          onPress={() => {
            afterSheetClosed(() => void open(group));
            sheet.onClose('button');
          }}
        />
      ))}
    </BottomSheet>
  );
}

const styles = StyleSheet.create({
  groups: { flexDirection: 'row', flexWrap: 'wrap', alignItems: 'center', gap: space.s },
  caption: { flexDirection: 'row', alignItems: 'center', gap: space.xs },
  link: {
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'center',
    gap: space.xs,
    minWidth: size.touch,
    minHeight: size.touch,
    paddingHorizontal: space.m,
    borderWidth: 1,
    borderColor: tone.edge,
    borderRadius: radius.full,
  },
  head: { flexDirection: 'row', alignItems: 'center', gap: space.m, paddingBottom: space.m },
});
