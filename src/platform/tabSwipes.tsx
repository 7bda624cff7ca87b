import { View, type ViewProps } from 'react-native';

/** Index of the visible tab, number of tabs, and a function that shows another tab. */
export type TabSwipes = { index: number; count: number; onChange: (index: number) => void };

/** Contains a tab. On iPhones, users can swipe horizontally to the next or previous tab. */
export const TabSwipeView = ({ swipes: _, ...props }: ViewProps & { swipes?: TabSwipes }) => (
  <View {...props} />
);
