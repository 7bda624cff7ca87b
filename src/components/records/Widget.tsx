import type { ReactNode } from 'react';
import { ActivityIndicator, FlatList, StyleSheet, useWindowDimensions, View } from 'react-native';
import { useTranslate } from '@/localization/i18n';
import { hasMouse } from '@/platform/pointer';
import { Button } from '../Button';
import { useRecentlyRemoved } from '../hooks/useRecentlyRemoved';
import { type IllustrationName, illustrations } from '../illustrations';
import { Text } from '../Text';
import { space, tone } from '../theme';
import { Card } from './Card';

export interface WidgetProps {
  title?: string;
  /** Its data are on their way; what is shown stays, and nothing is said to be missing. */
  loading?: boolean;
  /** Its data could not be read; `onRetry` tries again. */
  failed?: boolean;
  onRetry?: () => unknown;
  /** A quiet button at the right end of the title. */
  action?: ReactNode;
}

interface Props extends WidgetProps {
  children: ReactNode;
}

/** A part of the dashboard under its title. `<Widget title={t('MILK_PRODUCTION')} loading={loading}>…</Widget>` */
export function Widget({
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
            <ActivityIndicator size="small" color={tone.action} aria-label={t('LOADING')} />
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

interface RowProps<Item> extends WidgetProps {
  items: readonly Item[];
  keyOf: (item: Item, index: number) => string;
  /** One card; `<Card style={styles.fill}>` makes all of them as high as the highest. */
  card: (item: Item) => ReactNode;
  /** Stands there without items; without it the whole widget stays away. */
  empty?: ReactNode;
  /** Of one card. Unless said otherwise it takes most of a phone. */
  width?: number;
}

/** Cards side by side; the next one always shows its beginning. `<CardsWidget title={…} items={alerts} keyOf={…} card={(alert) => <Card>…</Card>} empty={<EmptyCard … />} />` */
export function CardsWidget<Item>({
  items,
  keyOf,
  card,
  empty,
  width: given,
  ...head
}: RowProps<Item>) {
  const window = useWindowDimensions();
  const width = given ?? Math.min(window.width - 100, 340);
  const justLeft = useRecentlyRemoved(items.map(keyOf));
  if (items.length === 0)
    return empty || head.failed ? <Widget {...head}>{!head.loading && empty}</Widget> : null;
  return (
    <Widget {...head}>
      <FlatList
        horizontal
        data={items}
        keyExtractor={keyOf}
        renderItem={({ item }) => <View style={{ width }}>{card(item)}</View>}
        showsHorizontalScrollIndicator={hasMouse}
        initialNumToRender={4}
        windowSize={5}
        style={[styles.row, justLeft && styles.settling]}
        contentContainerStyle={styles.cards}
      />
    </Widget>
  );
}

interface EmptyCardProps {
  illustration?: IllustrationName;
  text: string;
  /** The next step, if there is one. */
  action?: ReactNode;
}

/** `<EmptyCard scene="calendar" text={t('NO_DRY_PERIOD_ALERTS')} />` */
export function EmptyCard({ illustration: scene = 'list', text, action }: EmptyCardProps) {
  const Scene = illustrations[scene];
  return (
    <Card style={styles.empty}>
      <Scene width={120} height={90} aria-hidden />
      <Text style={styles.centred}>{text}</Text>
      {action}
    </Card>
  );
}

const styles = StyleSheet.create({
  widget: { gap: space.s },
  head: { flexDirection: 'row', alignItems: 'center', gap: space.s, minHeight: space.xl },
  title: { flexShrink: 1 },
  // The room that a finger needs takes none from the rows.
  action: { marginLeft: 'auto', marginVertical: -space.s },
  // Runs to both sides of the screen.
  row: { marginHorizontal: -space.edge, flexGrow: 0 },
  settling: { pointerEvents: 'none' },
  cards: { gap: space.m, paddingHorizontal: space.edge, paddingVertical: 2 },
  empty: { alignItems: 'center', gap: space.m, paddingVertical: space.edge },
  centred: { textAlign: 'center', maxWidth: 320 },
});
