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

const renderWebView = async () => {
  const { root } = await render(<WebPage title="Privacy" address="https://ranch.example" />);
  return root?.queryAll(({ type }) => type === 'RNCWebView')[0];
};

test('an email address in a web page opens the email app, and the page stays', async () => {
  jest.spyOn(Linking, 'canOpenURL').mockResolvedValue(true);
  const openUrl = jest.spyOn(Linking, 'openURL').mockResolvedValue();
  const view = await renderWebView();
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

test('Android shows a link for a new window in the same window', async () => {
  expect((await renderWebView())?.props.setSupportMultipleWindows).toBe(false);
});
