import { act, renderHook } from '@testing-library/react-native';
import { hardware, newHardware } from '../../tests/helpers/simulatedPhoneHardware';
import { initializeTranslation } from './downloadTranslations';
import { setTranslations, t, useTranslate } from './i18n';
import { toTranslationKey } from './translationKey';

const spanish = { SAVE: 'Guardar', CANCEL: 'Cancelar', FrontendTranslationsVersion: null };

beforeEach(() => {
  hardware.replace(newHardware());
  setTranslations({});
  jest.spyOn(console, 'log').mockImplementation();
});

it('updates open screens with new translations, and shows English for missing ones', async () => {
  const { result } = await renderHook(() => {
    const translate = useTranslate();
    return [translate('SAVE'), translate('EDIT_PROFILE')];
  });
  expect(result.current).toEqual(['Save', 'Edit Profile']);

  await act(() => initializeTranslation(async () => spanish));
  expect(result.current).toEqual(['Guardar', 'Edit Profile']);
});

it('translates keys and returns other texts unchanged', () => {
  expect(t('GET_IN-TOUCH_WITH_US')).toBe('Get in touch with us');
  expect(t('N/A')).toBe('N/A');
  expect(t(toTranslationKey('Dose: 1.5 ml'))).toBe('Dose: 1.5 ml');
  expect(t('MILK_REMAINING_PLACEHOLDER')).toBe('');
});

it.each([
  ['a connection', false],
  ['a response of the server', true],
])('stores the translations for a start without %s', async (_, connected) => {
  await initializeTranslation(async () => spanish);
  setTranslations({});
  hardware.current.connected = connected;

  expect(await initializeTranslation(() => Promise.reject(new Error('503')))).toBe(true);
  expect(t('SAVE')).toBe('Guardar');
});

it.each<[string, () => Promise<unknown>]>([
  ['no table', async () => undefined],
  ['an empty one', async () => ({})],
  ['a list', async () => ['SAVE']],
  ['records for texts', async () => ({ SAVE: { text: 'Guardar' } })],
  ['a failure', () => Promise.reject(new Error('500'))],
])('ignores a response with %s', async (_, request) => {
  await initializeTranslation(async () => spanish);
  const filesBefore = new Map(hardware.current.files);

  await initializeTranslation(request);
  expect(t('SAVE')).toBe('Guardar');
  expect(hardware.current.files).toEqual(filesBefore);
});

it('shows new translations although the phone has no space to store them', async () => {
  jest.spyOn(console, 'warn').mockImplementationOnce(() => {});
  hardware.current.files.set = () => {
    throw new Error('No space left on device');
  };
  expect(await initializeTranslation(async () => spanish)).toBe(true);
  expect(t('SAVE')).toBe('Guardar');
});

it('stays English on a first start without a connection', async () => {
  hardware.current.connected = false;
  expect(await initializeTranslation(async () => spanish)).toBe(false);
  expect(t('SAVE')).toBe('Save');
});

it('starts with the stored translations while the server has not responded', async () => {
  const { files } = hardware.current;
  files.set('translation.json', JSON.stringify(spanish));
  const request = jest.fn(() => new Promise(() => {}));
  let started: typeof import('./i18n') | undefined;
  jest.isolateModules(() => {
    require('../../tests/helpers/simulatedPhoneHardware').hardware.current.files = files;
    started = require('./i18n');
    require('./downloadTranslations').initializeTranslation(request);
  });
  while (request.mock.calls.length === 0) await new Promise(setImmediate);
  expect(started?.t('SAVE')).toBe('Guardar');
});

it('uses the language that was requested last, also if an earlier response arrives later', async () => {
  let respond = (_: unknown) => {};
  const slow = initializeTranslation(() => new Promise((resolve) => (respond = resolve)));
  await initializeTranslation(async () => spanish);
  respond({ SAVE: 'Speichern' });

  expect(await slow).toBe(false);
  expect(t('SAVE')).toBe('Guardar');
});
