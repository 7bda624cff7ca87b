import { useEffect, useRef, useState } from 'react';
import { useTranslate } from '@/localization/i18n';
import {
  picturePicker as device,
  type PickedPicture,
  type PictureSource,
} from '@/platform/picturePicker';
import { getMediaRelativePath } from '@/utils/texts';

/** A picture of a form: stored ones bring their `fileName`, picked ones their `name`. */
export interface FormPicture {
  id: string | number;
  url: string;
  type?: string;
  name?: string;
  fileName?: string;
}

export const fileNameOf = ({ fileName, name }: FormPicture) => fileName ?? name ?? '';

const MOST_BYTES = 5_000_000;
const ERROR_SHOWN_FOR = 3000;

type Fault = 'size' | 'limit' | 'damaged';

/**
 * Adds what was picked. A browser names it by an address without an ending; two cameras may give two
 * pictures one name, by which the back end's answer could not be told from the other's.
 */
function withPicked(pictures: readonly FormPicture[], { path, mime }: PickedPicture) {
  const last = getMediaRelativePath(path);
  const file = last.includes('.') ? last : `${last}.${mime.replace(/.*\//, '')}`;
  const taken = new Set(pictures.map(fileNameOf));
  let name = file;
  for (let copy = 2; taken.has(name); copy += 1) name = `${copy}-${file}`;
  return [...pictures, { id: name, url: path, type: mime, name }];
}

/** The pictures that a form holds, at most `limit`. `const pictures = usePictures(animal.media)` */
export function usePictures(initial: readonly FormPicture[] = [], limit = 4) {
  const t = useTranslate();
  const [pictures, setPictures] = useState(initial);
  const [fault, setFault] = useState<Fault>();
  const [asksForSettings, setAsksForSettings] = useState(false);
  const lastAnswer = useRef<Partial<Record<PictureSource, string>>>({});
  const clearing = useRef<ReturnType<typeof setTimeout>>(undefined);
  useEffect(() => () => clearTimeout(clearing.current), []);

  const insert = (picked: PickedPicture[]) => {
    const sound = picked.filter(({ damaged }) => !damaged);
    const fitting = sound.filter(({ size = 0 }) => size <= MOST_BYTES);
    const room = Math.max(0, limit - pictures.length);
    if (fitting.length > room) setFault('limit');
    else if (fitting.length < sound.length) setFault('size');
    else if (sound.length < picked.length) setFault('damaged');
    const added = fitting.slice(0, room);
    if (added.length === 0) return;
    setPictures((now) => added.reduce(withPicked, now));
    clearTimeout(clearing.current);
    clearing.current = setTimeout(() => setFault(undefined), ERROR_SHOWN_FOR);
  };

  return {
    pictures,
    full: pictures.length >= limit,
    error:
      fault &&
      {
        size: t('FILE_SIZE_SHOULD_BE_LESS_THAN_FIVE_MB'),
        damaged: t('FILE_CANNOT_BE_OPENED'),
        limit: t('MAXIMUM_FILE_LIMIT').replace('$', `${limit}`),
      }[fault],
    clearError: () => setFault(undefined),
    async add(source: PictureSource) {
      const answer = await device.requestPermission(source);
      const before = lastAnswer.current[source];
      lastAnswer.current[source] = answer;
      // The user has just refused: don't send them to the settings at once.
      if (answer === 'blocked' && (!before || before === 'blocked')) setAsksForSettings(true);
      if (answer !== 'granted') return;
      try {
        insert(await device.pick(source, limit - pictures.length));
      } catch (failure) {
        // One file that is no picture makes the whole choice fail.
        console.warn(failure);
        setFault('damaged');
      }
    },
    remove(id: FormPicture['id']) {
      setPictures(pictures.filter((picture) => picture.id !== id));
      if (fault === 'limit') setFault(undefined);
    },
    removeAll() {
      setPictures([]);
      setFault(undefined);
    },
    asksForSettings,
    leaveSettings: () => setAsksForSettings(false),
    openSettings: () =>
      device
        .openSettings()
        .catch(console.warn)
        .finally(() => setAsksForSettings(false)),
  };
}

/** Picked pictures as a form sends them along. */
export const toUploadFiles = (pictures: readonly FormPicture[]) =>
  pictures.map((picture) => ({
    url: picture.url,
    name: fileNameOf(picture),
    type: picture.type ?? 'image/jpeg',
  }));
