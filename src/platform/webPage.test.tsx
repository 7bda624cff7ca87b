import { fireEvent, render, waitFor } from '@testing-library/react-native';
import { Linking } from 'react-native';
import { WebPage } from './webPage.native';

/** The native function with which the library allows or prevents that a page is opened. */
const mockDecide = jest.fn();
jest.mock('react-native-webview/lib/NativeRNCWebViewModule', () => ({
  __esModule: true,
  default: {
    shouldStartLoadWithLockIdentifier: (...decision: unknown[]) => mockDecide(...decision),
  },
}));

test('an email address in a web page opens the email app, and the page stays', async () => {
  jest.spyOn(Linking, 'canOpenURL').mockResolvedValue(true);
  const openUrl = jest.spyOn(Linking, 'openURL').mockResolvedValue();
  const { root } = await render(<WebPage title="Privacy" address="https://ranch.example" />);
  const [view] = root?.queryAll(({ type }) => type === 'RNCWebView') ?? [];
  for (const url of ['https://other.example/terms', 'mailto:privacy@ranch.example'])
    await fireEvent(view as never, 'shouldStartLoadWithRequest', {
      nativeEvent: { url, lockIdentifier: url },
    });
  expect(mockDecide.mock.calls).toEqual([
    [true, 'https://other.example/terms'],
    [false, 'mailto:privacy@ranch.example'],
  ]);
  await waitFor(() => expect(openUrl.mock.calls).toEqual([['mailto:privacy@ranch.example']]));
});
