import { render, screen } from '@testing-library/react-native';
import { Text } from 'react-native';
import { advanceTimers } from '../../../tests/helpers/advanceTimers';
import { SheetFrame } from './SheetFrame';

// In tests, React Native replaces animations by ones that end immediately. This test needs real ones.
jest.mock('react-native/Libraries/Animated/AnimatedMock', () =>
  jest.requireActual('react-native/Libraries/Animated/AnimatedImplementation'),
);
jest.mock('@/platform/nativeDriver', () => ({ supportsNativeDriver: false }));

beforeEach(() => jest.useFakeTimers());
afterEach(() => jest.useRealTimers());

it('shows a sheet that opens again at any moment of its closing', async () => {
  const sheet = (open: boolean) => (
    <SheetFrame open={open} onClose={() => undefined} label="Groups">
      <Text>East</Text>
    </SheetFrame>
  );
  await render(sheet(true));
  await advanceTimers(500);
  for (let delay = 140; delay <= 160; delay += 1) {
    await screen.rerender(sheet(false));
    await advanceTimers(delay);
    await screen.rerender(sheet(true));
    await advanceTimers(500);
    // The sheet has moved up completely.
    expect(JSON.stringify(screen.toJSON())).toContain('{"translateY":0}');
  }
});
