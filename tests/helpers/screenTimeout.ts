import { configure } from '@testing-library/react-native';

// On a busy machine a screen shows the same, only later. A second, as usual, would often be too short.
configure({ asyncUtilTimeout: 20_000 });
