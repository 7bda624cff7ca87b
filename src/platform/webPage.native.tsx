import { WebView } from 'react-native-webview';
import type { WebPageProps } from './webPage';

export const WebPage = ({ address }: WebPageProps) => (
  <WebView
    source={{ uri: address }}
    incognito
    domStorageEnabled
    // Otherwise, Android would open links with `target="_blank"` in an invisible window.
    setSupportMultipleWindows={false}
  />
);
