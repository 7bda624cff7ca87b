import { View, type ViewProps } from 'react-native';

export interface SwipeableTabs {
  tabs: readonly unknown[];
  /** The index of the open tab. */
  index: number;
  /** Called with the index of the tab that the user opens. */
  onPress: (index: number) => void;
}

/** Contains the open tab. On iPhones, users can swipe horizontally to the next or previous tab. */
export const TabSwipeView = ({ tabs: _, ...props }: ViewProps & { tabs?: SwipeableTabs }) => (
  <View {...props} />
);
