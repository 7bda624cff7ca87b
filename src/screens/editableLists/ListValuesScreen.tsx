import { useNavigation } from '@react-navigation/native';
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { Banner } from '@/components/Banner';
import { joinTexts } from '@/components/capitalization';
import { FloatingButton } from '@/components/FloatingButton';
import { Header } from '@/components/Header';
import { useActionRunner } from '@/components/hooks/useActionRunner';
import { useLocalData, useLocalDataVersion } from '@/components/hooks/useLocalData';
import { IconButton } from '@/components/IconButton';
import { RecordList } from '@/components/lists/RecordList';
import { RecordListRow } from '@/components/records/RecordListRow';
import { Screen } from '@/components/Screen';
import { ConfirmSheet } from '@/components/sheets/ConfirmSheet';
import { Text } from '@/components/Text';
import { size, spacing, themeColors } from '@/components/theme';
import { type EditableListKind, ENUM_VALUES_ARRAY } from '@/constants/choiceLists';
import { deleteCommonEnum } from '@/core/lists/editChoiceLists';
import { getCommonEnum } from '@/core/lists/readChoiceLists';
import { useTranslate } from '@/localization/i18n';
import { toTranslationKey } from '@/localization/translationKey';
import { useChoiceList } from '@/store/ranchDataHooks';
import type { ListValue } from '@/store/recordTypes';
import { useAppDispatch } from '@/store/store';
import { useParams } from '../navigation';
import { EditableListsScreen } from './EditableListsScreen';
import { ListValueFormSheet } from './ListValueFormSheet';

/**
 * Screen for adding, renaming and deleting the values of a selection list, such as causes of death.
 * Values that the server gives to every ranch can't be changed.
 */
function List({ kind }: { kind: EditableListKind }) {
  const t = useTranslate();
  const dispatch = useAppDispatch();
  const navigation = useNavigation();
  const values = useChoiceList(kind);
  const { loading, error, retry } = useLocalData(
    () => dispatch(getCommonEnum(kind)),
    kind,
    useLocalDataVersion(),
  );
  const { attempt, say, toast } = useActionRunner();
  /** The list value that the open sheet renames or deletes; undefined if the sheet adds one. */
  const [value, setValue] = useState<ListValue>();
  const [open, setOpen] = useState<'value' | 'delete'>();
  const openSheet = (sheet: typeof open, target?: ListValue) => {
    setValue(target);
    setOpen(sheet);
  };

  const remove = async () => {
    if (value && (await attempt('lists: delete', () => dispatch(deleteCommonEnum(value))))) {
      say(t('CONFIGURATION_DELETE_SUCCESS'));
    }
  };

  const row = (item: ListValue) =>
    item.isEditable ? (
      <RecordListRow
        title={item.name}
        right={
          <View style={styles.buttons}>
            <IconButton
              icon="edit"
              label={`${t('EDIT')} ${item.name}`}
              onPress={() => openSheet('value', item)}
            />
            <IconButton
              icon="delete"
              label={`${t('DELETE')} ${item.name}`}
              onPress={() => openSheet('delete', item)}
            />
          </View>
        }
      />
    ) : (
      <View style={styles.fixed}>
        <Text color={themeColors.quiet}>{item.name}</Text>
      </View>
    );

  return (
    <Screen
      scroll={false}
      header={<Header title={t(kind)} onBack={navigation.goBack} />}
      toast={toast}
    >
      <RecordList
        items={values}
        row={row}
        loading={loading}
        error={error}
        onRetry={retry}
        top={
          <View style={styles.top}>
            <Banner text={t(toTranslationKey(`CONFIGURATION_DESCRIPTION_${kind.toUpperCase()}`))} />
          </View>
        }
        empty={{ illustration: 'list', message: t('NO_CONFIGURATION_FOUND') }}
        floating={
          <FloatingButton
            icon="plus"
            label={joinTexts(t('ADD'), t(kind))}
            onPress={() => openSheet('value')}
          />
        }
      />
      <ListValueFormSheet
        kind={kind}
        value={value}
        open={open === 'value'}
        onClose={() => setOpen(undefined)}
        onSaved={say}
      />
      <ConfirmSheet
        open={open === 'delete'}
        onClose={() => setOpen(undefined)}
        title={t('DELETE_ITEM')}
        message={t('DELETE_ITEM_MESSAGE')}
        confirmLabel={t('DELETE')}
        danger
        onConfirm={remove}
      />
    </Screen>
  );
}

/** If the URL names a list that users can't edit, the overview of all lists is shown. */
export function ListValuesScreen() {
  const { enumKey } = useParams('ConfigurationSetup');
  const kind = ENUM_VALUES_ARRAY.find((item) => item === enumKey);
  return kind ? <List kind={kind} /> : <EditableListsScreen />;
}

const styles = StyleSheet.create({
  top: { paddingVertical: spacing.m },
  buttons: { flexDirection: 'row', gap: spacing.xs },
  fixed: {
    justifyContent: 'center',
    minHeight: size.row,
    marginHorizontal: -spacing.edge,
    paddingHorizontal: spacing.edge,
    borderBottomWidth: 1,
    borderBottomColor: themeColors.disabledLine,
    backgroundColor: themeColors.sunken,
  },
});
