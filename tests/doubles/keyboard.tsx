import { Fragment } from 'react';
import { ScrollView, View } from 'react-native';
import type { KeyboardParts } from '../../src/platform/keyboard';

export const KeyboardRoot: KeyboardParts['KeyboardRoot'] = Fragment;
export const KeyboardScroll: KeyboardParts['KeyboardScroll'] = (props) => <ScrollView {...props} />;
export const KeyboardLift: KeyboardParts['KeyboardLift'] = (props) => <View {...props} />;
export const KeyboardFoot: KeyboardParts['KeyboardFoot'] = (props) => <View {...props} />;
export const selectText: KeyboardParts['selectText'] = () => undefined;
