import { ScrollView, Text } from 'react-native';

export function Gallery() {
  return (
    <ScrollView>
      <Text>Controls</Text>
    </ScrollView>
  );
}
