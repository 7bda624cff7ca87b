import { View } from 'react-native';

/** Replaces every SVG file in screen tests. */
export default function Drawing() {
  return <View />;
}
