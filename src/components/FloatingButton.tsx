import { StyleSheet } from 'react-native';
import { Button, type ButtonProps } from './Button';
import { radius, shadow, space } from './theme';

/** Starts the main thing of a list, over its lower right corner. `<FloatingButton icon="plus" label={t('ADD_ANIMAL')} onPress={add} />` */
export function FloatingButton({ style, ...props }: ButtonProps) {
  return <Button {...props} style={[styles.floating, style]} />;
}

const styles = StyleSheet.create({
  floating: {
    position: 'absolute',
    right: space.l,
    bottom: space.edge,
    borderRadius: radius.full,
    ...shadow.floating,
  },
});
