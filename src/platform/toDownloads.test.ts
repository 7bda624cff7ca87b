import { File } from 'expo-file-system';
import { Platform } from 'react-native';
import { toDownloads } from './toDownloads.android';

const mockDownloads: string[] = [];
let mockAnswer = '';

jest.mock('react-native', () => ({
  Platform: {},
  PermissionsAndroid: {
    PERMISSIONS: {},
    RESULTS: { GRANTED: 'granted' },
    request: async () => mockAnswer,
  },
}));
jest.mock('expo-file-system', () => ({
  Directory: class {},
  File: class {
    name: string;
    constructor(...parts: string[]) {
      this.name = parts[1] ?? '';
    }
    async copy() {
      if (mockDownloads.includes(this.name))
        throw Object.assign(new Error(), { code: 'ERR_DESTINATION_ALREADY_EXISTS' });
      mockDownloads.push(this.name);
    }
    async move(to: File) {
      this.name = to.name;
    }
  },
}));

test('a report stands in the downloads beside those of before; an older Android asks first', async () => {
  const download = (version: number) => {
    Object.assign(Platform, { Version: version });
    return toDownloads(new File('Reports', 'Herd v1.5.xlsx'));
  };
  for (const version of [30, 36, 30]) await download(version);
  mockAnswer = 'denied';
  await expect(download(29)).rejects.toThrow('downloads');
  expect(mockDownloads).toEqual(['Herd v1.5.xlsx', 'Herd v1.5 (2).xlsx', 'Herd v1.5 (3).xlsx']);
  mockAnswer = 'granted';
  await download(29);
  expect(mockDownloads).toHaveLength(4);
});
