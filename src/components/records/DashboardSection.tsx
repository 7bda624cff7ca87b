import type { ReactNode } from 'react';
import { ActivityIndicator, FlatList, StyleSheet, useWindowDimensions, View } from 'react-native';
import { useTranslate } from '@/localization/i18n';
import { hasMouse } from '@/platform/hasMouse';
import { keepRowsOnHiddenScreen } from '@/platform/listOnHiddenScreen';
import { Button } from '../Button';
import { horizontalScrolling } from '../horizontalScrolling';
import { type IllustrationName, illustrations } from '../illustrations';
import { Text } from '../Text';
import { spacing, themeColors } from '../theme';
import { Card } from './Card';

export interface DashboardSectionProps {
  title?: string;
  /**
   * True while data is loading. The section then shows a spinner beside its title. Older data stays
   * visible.
   */
  loading?: boolean;
  /** Replaces the content with an error message and a button that calls `onRetry`. */
  failed?: boolean;
  onRetry?: () => unknown;
  /** A `Button` with the look "quiet", at the right end of the title line. */
  action?: ReactNode;
}

interface Props extends DashboardSectionProps {
  children: ReactNode;
}

/**
 * A section of the dashboard with a title.
 * `<DashboardSection title={t('MILK_PRODUCTION')} loading={loading}>…</DashboardSection>`
 */
export function DashboardSection({
  title,
  loading = false,
  failed = false,
  onRetry,
  action,
  children,
}: Props) {
  const t = useTranslate();
  return (
    <View style={styles.widget}>
      {title ? (
        <View style={styles.head}>
          <Text variant="item" role="heading" aria-level={2} style={styles.title}>
            {title}
          </Text>
          {loading && (
            <ActivityIndicator size="small" color={themeColors.action} aria-label={t('LOADING')} />
          )}
          <View style={styles.action}>{action}</View>
        </View>
      ) : null}
      {failed ? (
        <EmptyCard
          illustration="trouble"
          text={t('SCREEN_FAILED')}
          action={<Button look="secondary" label={t('TRY_AGAIN')} onPress={onRetry} />}
        />
      ) : (
        children
      )}
    </View>
  );
}

const CARD_GAP = spacing.m;

interface CardsWidgetProps<Item> extends DashboardSectionProps {
  items: readonly Item[];
  keyOf: (item: Item, index: number) => string;
  /** Renders one card. With `flexGrow: 1`, all cards become as high as the highest. */
  card: (item: Item) => ReactNode;
  /**
   * The content of a section without items. If this is missing, a section without items is hidden.
   */
  empty?: ReactNode;
  /** Width of a card. By default, a card takes most of a phone's screen. */
  width?: number;
}

/**
 * A row of cards that scrolls sideways. The edge of the next card is always visible.
 * `<CardCarouselSection title={…} items={alerts} keyOf={…} card={(alert) => <Card>…</Card>} empty={<EmptyCard … />} />`
 */
export function CardCarouselSection<Item>({
  items,
  keyOf,
  card,
  empty,
  width: customWidth,
  ...head
}: CardsWidgetProps<Item>) {
  const window = useWindowDimensions();
  const width = customWidth ?? Math.min(window.width - 100, 340);
  if (items.length === 0)
    return empty || head.failed ? (
      <DashboardSection {...head}>{!head.loading && empty}</DashboardSection>
    ) : null;
  return (
    <DashboardSection {...head}>
      <FlatList
        {...horizontalScrolling}
        {...keepRowsOnHiddenScreen}
        data={items}
        keyExtractor={keyOf}
        renderItem={({ item }) => (
          <View style={[styles.card, { width: width + CARD_GAP }]}>{card(item)}</View>
        )}
        showsHorizontalScrollIndicator={hasMouse}
        initialNumToRender={4}
        windowSize={5}
        style={styles.row}
        contentContainerStyle={styles.cards}
      />
    </DashboardSection>
  );
}

interface EmptyCardProps {
  illustration?: IllustrationName;
  text: string;
  /** A button for the next step, such as adding the first record. */
  action?: ReactNode;
}

/**
 * A card with a picture and a text, for a section without items.
 * `<EmptyCard illustration="calendar" text={t('NO_DRY_PERIOD_ALERTS')} />`
 */
export function EmptyCard({ illustration = 'list', text, action }: EmptyCardProps) {
  const Picture = illustrations[illustration];
  return (
    <Card style={styles.empty}>
      <Picture width={120} height={90} aria-hidden />
      <Text style={styles.centred}>{text}</Text>
      {action}
    </Card>
  );
}

const styles = StyleSheet.create({
  widget: { gap: spacing.s },
  head: { flexDirection: 'row', alignItems: 'center', gap: spacing.s, minHeight: spacing.xl },
  title: { flexShrink: 1 },
  // The button beside the section's title is taller than the title. The negative margin keeps the
  // button from making the line taller.
  action: { marginLeft: 'auto', marginVertical: -spacing.s },
  // The row of cards scrolls to both edges of the screen.
  row: { marginHorizontal: -spacing.edge, flexGrow: 0 },
  cards: {
    paddingLeft: spacing.edge,
    paddingRight: spacing.edge - CARD_GAP,
    paddingVertical: 2,
  },
  // The gap between two cards is part of a card. Otherwise, `FlatList` could find no card at the
  // edge of the area that it renders, and would then render all cards.
  card: { paddingRight: CARD_GAP },
  empty: { alignItems: 'center', gap: spacing.m, paddingVertical: spacing.edge },
  centred: { textAlign: 'center', maxWidth: 320 },
});
