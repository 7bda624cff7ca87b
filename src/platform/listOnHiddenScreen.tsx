import { type FlatListProps, ScrollView, View, type ViewProps } from 'react-native';

/**
 * Properties with which a `FlatList` keeps its rows while its screen is hidden. Browsers then report
 * that all rows have the size 0, and that the list is scrolled to its top. Without these properties,
 * the list could be empty when the user returns to it.
 */
export const keepRowsOnHiddenScreen: Pick<
  FlatListProps<unknown>,
  'CellRendererComponent' | 'renderScrollComponent'
> = {
  CellRendererComponent: ({ style, children, onFocusCapture, onLayout }: ViewProps) => (
    <View
      style={style}
      onFocusCapture={onFocusCapture}
      onLayout={(event) => event.nativeEvent.layout.width > 0 && onLayout?.(event)}
    >
      {children}
    </View>
  ),
  renderScrollComponent: ({ onScroll, ...props }) => (
    <ScrollView
      {...props}
      onScroll={(event) => event.nativeEvent.layoutMeasurement.width > 0 && onScroll?.(event)}
    />
  ),
};
