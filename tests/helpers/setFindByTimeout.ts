import { configure } from '@testing-library/react-native';

// On a busy machine, the default timeout of `findBy…` and `waitFor` (1 s) is too short.
configure({ asyncUtilTimeout: 20_000 });
