import { useState } from 'react';
import { StyleSheet } from 'react-native';
import { ListSheet } from '@/components/sheets/ListSheet';
import { Text } from '@/components/Text';
import { Touchable } from '@/components/Touchable';
import { cornerRadius, size, spacing, themeColors } from '@/components/theme';
import { loadTranslations, selectLanguage } from '@/core/session/languageSelection';
import { useTranslate } from '@/localization/i18n';
import { getLanguageChoicesFromStore } from '@/store/getLanguageChoicesFromStore';
import { useAppDispatch, useAppSelector } from '@/store/store';
import English from '../../../assets/flags/english.svg';
import French from '../../../assets/flags/french.svg';
import Portuguese from '../../../assets/flags/portuguese.svg';
import Spanish from '../../../assets/flags/spanish.svg';

const flags: Record<number, typeof English> = { 1: English, 2: Spanish, 3: French, 4: Portuguese };

function Flag({ language, width }: { language: number; width: number }) {
  const Drawing = flags[language];
  return Drawing && <Drawing width={width} height={width} aria-hidden />;
}

/**
 * Button that shows the app's current language and opens a list of languages. `onChanging` is
 * called with `true` before the translations are loaded and with `false` afterwards.
 */
export function LanguageButton({ onChanging }: { onChanging: (changing: boolean) => void }) {
  const t = useTranslate();
  const dispatch = useAppDispatch();
  const languages = useAppSelector(getLanguageChoicesFromStore);
  const current = useAppSelector(({ user }) => user.language);
  const [open, setOpen] = useState(false);

  const choose = async (id: number) => {
    setOpen(false);
    const language = languages.find((option) => option.id === id);
    if (!language) return;
    onChanging(true);
    dispatch(selectLanguage(language));
    await loadTranslations();
    onChanging(false);
  };

  return (
    <>
      <Touchable
        aria-label={[t('SELECT_LANGUAGE'), current?.name].filter(Boolean).join(', ')}
        onPress={() => setOpen(true)}
        style={styles.button}
      >
        {current && <Flag language={current.id} width={24} />}
        <Text variant="label" color={themeColors.title}>
          {current?.name}
        </Text>
      </Touchable>
      <ListSheet
        open={open}
        onClose={() => setOpen(false)}
        title={t('SELECT_LANGUAGE')}
        hideSearch
        options={languages}
        picture={({ id }) => <Flag language={id} width={32} />}
        isChosen={({ id }) => id === current?.id}
        onPick={({ id }) => choose(id)}
      />
    </>
  );
}

const styles = StyleSheet.create({
  button: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: spacing.xs,
    minHeight: size.touch,
    paddingHorizontal: spacing.m,
    borderRadius: cornerRadius.full,
    backgroundColor: themeColors.sunken,
  },
});
