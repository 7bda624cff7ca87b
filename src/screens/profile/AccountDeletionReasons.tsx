import { View } from 'react-native';
import { RecordListRow } from '@/components/records/RecordListRow';
import { Text } from '@/components/Text';
import { useTranslate } from '@/localization/i18n';
import { toTranslationKey } from '@/localization/translationKey';

interface Props {
  title: string;
  text?: string;
  /** The reasons to choose from. Each name is a translation key or a text from the server. */
  options: readonly { id: number; name: string }[];
  chosen: readonly number[];
  multiple?: boolean;
  onPick: (id: number) => void;
}

/** Lists reasons for deleting an account, from which the user chooses. */
export function AccountDeletionReasons({ title, text, options, chosen, multiple, onPick }: Props) {
  const t = useTranslate();
  return (
    <>
      <View>
        <Text variant="display" role="heading">
          {title}
        </Text>
        {text && <Text>{text}</Text>}
      </View>
      <View role={multiple ? 'group' : 'radiogroup'} aria-label={title}>
        {options.map(({ id, name }) => (
          <RecordListRow
            key={id}
            title={t(toTranslationKey(name))}
            chosen={chosen.includes(id)}
            multiple={multiple}
            onPress={() => onPick(id)}
          />
        ))}
      </View>
    </>
  );
}
