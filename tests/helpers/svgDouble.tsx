import { View } from 'react-native';

/** Stands for every drawing: tests look at what a screen says, not at its pictures. */
export default function Drawing() {
  return <View />;
}
