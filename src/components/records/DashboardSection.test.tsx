import { act, fireEvent, render, screen, within } from '@testing-library/react-native';
import { StyleSheet } from 'react-native';
import { Text } from '../Text';
import { CardCarouselSection } from './DashboardSection';

const SCREEN_WIDTH = 390;

test('a long row renders only the cards near the visible ones, wherever it stops', async () => {
  jest.useFakeTimers();
  await render(
    <CardCarouselSection
      items={Array.from({ length: 200 }, (_, index) => index)}
      keyOf={String}
      card={(index) => <Text>{`Card ${index}`}</Text>}
      width={290}
    />,
  );
  const [row] = screen.container.queryAll(({ type }) => type === 'RCTScrollView');
  if (!row) throw new Error('The row is missing');
  const { gap = 0 } = StyleSheet.flatten(row.props.contentContainerStyle);
  const sendLayout = (view: typeof row, x: number, width: number) =>
    fireEvent(view, 'layout', { nativeEvent: { layout: { x, y: 0, width, height: 100 } } });
  /** Reports the positions of the cards, as a phone does. */
  const layOutCards = async () => {
    for (const cell of row.queryAll(({ props }) => props.onLayout)) {
      const index = Number(within(cell).getByText(/Card/).props.children.slice(5));
      const [card] = cell.queryAll(({ props }) => StyleSheet.flatten(props.style)?.width);
      const { width } = StyleSheet.flatten(card?.props.style);
      await sendLayout(cell, 20 + index * (width + gap), width);
    }
  };
  await sendLayout(row, 0, SCREEN_WIDTH);
  await fireEvent(row, 'contentSizeChange', 60_000, 100);
  // Scrolls back, because only cards that were visible before have exact positions.
  for (let x = 300; x >= 0; x -= 10) {
    await layOutCards();
    await fireEvent.scroll(row, {
      nativeEvent: {
        contentOffset: { x, y: 0 },
        contentSize: { width: 60_000, height: 100 },
        layoutMeasurement: { width: SCREEN_WIDTH, height: 100 },
      },
    });
    await act(() => jest.advanceTimersByTime(200));
    expect(screen.getAllByText(/Card/).length).toBeLessThan(10);
  }
});
