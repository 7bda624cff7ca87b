import { useEffect, useRef, useState } from 'react';
import { fillPlaceholders } from '@/localization/fillPlaceholders';
import { useTranslate } from '@/localization/i18n';
import {
  picturePicker as device,
  type PickedPicture,
  type PictureSource,
} from '@/platform/picturePicker';
import { getMediaRelativePath } from '@/utils/texts';

/** A picture in a form. Pictures from the server have a `fileName`, newly picked ones a `name`. */
export interface FormPicture {
  id: string | number;
  url: string;
  type?: string;
  name?: string;
  fileName?: string;
}

export const fileNameOf = ({ fileName, name }: FormPicture) => fileName ?? name ?? '';

const MAX_BYTES = 5_000_000;
const ERROR_MS = 3000;

type PictureError = 'size' | 'limit' | 'damaged' | 'rejected';

/**
 * Adds a picked picture under a unique name, because the server's responses identify pictures by
 * name. In browsers, picked files have no extension, so the name also gets one.
 */
function withPicked(pictures: readonly FormPicture[], { path, mime }: PickedPicture) {
  const last = getMediaRelativePath(path);
  const file = last.includes('.') ? last : `${last}.${mime.replace(/.*\//, '')}`;
  const taken = new Set(pictures.map(fileNameOf));
  let name = file;
  for (let copy = 2; taken.has(name); copy += 1) name = `${copy}-${file}`;
  return [...pictures, { id: name, url: path, type: mime, name }];
}

/**
 * Holds the pictures of a form, at most `limit`. `const pictures = useFormPictures(animal.media)`
 */
export function useFormPictures(initial: readonly FormPicture[] = [], limit = 4) {
  const t = useTranslate();
  const [pictures, setPictures] = useState(initial);
  const [errorType, setErrorType] = useState<PictureError>();
  const [settingsSheetOpen, setSettingsSheetOpen] = useState(false);
  const [adding, setAdding] = useState(false);
  const lastPermission = useRef<string>(undefined);
  const clearTimer = useRef<ReturnType<typeof setTimeout>>(undefined);
  useEffect(() => () => clearTimeout(clearTimer.current), []);

  const insert = (picked: PickedPicture[]) => {
    const readable = picked.filter(({ damaged }) => !damaged);
    const fitting = readable.filter(({ size = 0 }) => size <= MAX_BYTES);
    const room = Math.max(0, limit - pictures.length);
    if (fitting.length > room) setErrorType('limit');
    else if (fitting.length < readable.length) setErrorType('size');
    else if (readable.length < picked.length) setErrorType('damaged');
    const added = fitting.slice(0, room);
    if (added.length === 0) return;
    setPictures((now) => added.reduce(withPicked, now));
    clearTimeout(clearTimer.current);
    clearTimer.current = setTimeout(() => setErrorType(undefined), ERROR_MS);
  };

  /** Returns whether the app may use the camera. Offers to open the settings if they block it. */
  const mayUseCamera = async () => {
    const permission = await device.requestCameraPermission();
    const previous = lastPermission.current;
    lastPermission.current = permission;
    // If the user has only just denied access, the app doesn't offer to open the settings.
    if (permission === 'blocked' && (!previous || previous === 'blocked'))
      setSettingsSheetOpen(true);
    return permission === 'granted';
  };

  return {
    pictures,
    full: pictures.length >= limit,
    error:
      errorType &&
      {
        size: t('FILE_SIZE_SHOULD_BE_LESS_THAN_FIVE_MB'),
        damaged: t('FILE_CANNOT_BE_OPENED'),
        rejected: t('PICTURES_NOT_ADDED'),
        limit: fillPlaceholders(t('MAXIMUM_FILE_LIMIT'), limit),
      }[errorType],
    clearError: () => setErrorType(undefined),
    /**
     * True until a phone has prepared the chosen pictures. This can take some seconds after the
     * user has returned to the form, which must not be saved without them.
     */
    adding,
    async add(source: PictureSource) {
      if (source === 'camera' && !(await mayUseCamera())) return;
      // A browser is quick, and older ones don't report if the user chooses no picture.
      setAdding(!device.needsUserGesture);
      try {
        insert(await device.pick(source, limit - pictures.length));
      } catch (failure) {
        // The picker rejects all selected pictures if the phone has no space for a copy, if one file
        // is not a picture, or if one is stored only in the cloud and the phone is offline.
        console.warn(failure);
        setErrorType('rejected');
      }
      setAdding(false);
    },
    remove(id: FormPicture['id']) {
      setPictures(pictures.filter((picture) => picture.id !== id));
      if (errorType === 'limit') setErrorType(undefined);
    },
    removeAll() {
      setPictures([]);
      setErrorType(undefined);
    },
    settingsSheetOpen,
    closeSettingsSheet: () => setSettingsSheetOpen(false),
    openSettings: () =>
      device
        .openSettings()
        .catch(console.warn)
        .finally(() => setSettingsSheetOpen(false)),
  };
}

/** Converts pictures to the files of an upload request. */
export const toUploadFiles = (pictures: readonly FormPicture[]) =>
  pictures.map((picture) => ({
    url: picture.url,
    name: fileNameOf(picture),
    type: picture.type ?? 'image/jpeg',
  }));
