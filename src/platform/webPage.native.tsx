import { WebView } from 'react-native-webview';
import type { WebPageProps } from './webPage';

export const WebPage = ({ address }: WebPageProps) => (
  <WebView source={{ uri: address }} incognito domStorageEnabled />
);
