import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { EarTag } from '@/components/animals/EarTag';
import { Button } from '@/components/Button';
import { findSelectedName } from '@/components/fields/listItemIdsAndNames';
import { IconButton } from '@/components/IconButton';
import { Chip, ChipList } from '@/components/records/Chip';
import { RecordListRow } from '@/components/records/RecordListRow';
import { ConfirmSheet } from '@/components/sheets/ConfirmSheet';
import { Text } from '@/components/Text';
import { spacing } from '@/components/theme';
import { animalStatusColor, animalTypeIds, getAnimalTypeIcon } from '@/constants/animals';
import type { AnimalFormValues } from '@/core/animals/convertAnimalFormToRequest';
import { useTranslate } from '@/localization/i18n';
import { useChoiceList, useEarTagColors } from '@/store/ranchDataHooks';
import { MAX_CALVES_PER_CALVING, useCalvesInCalvingForm } from '../../calvesInCalvingForm';
import { useSubmitActivity } from '../ActivityScreenFrame';

interface Props {
  /** Returns the initial values of the form for adding a calf. */
  newCalf: () => AnimalFormValues;
  /** Values that every calf of the calving gets from the chosen breeding, such as the sire. */
  breedingValues: AnimalFormValues;
  hasBirthingEase: () => boolean;
}

/**
 * Lists the calves of a calving, with buttons to add, edit and delete them. All calves are stored
 * together with the calving.
 */
export function CalfList({ newCalf, breedingValues, hasBirthingEase }: Props) {
  const t = useTranslate();
  const colors = useEarTagColors();
  const statuses = useChoiceList('AnimalStatus');
  const sexes = useChoiceList('AnimalGender');
  const { calves, openCalfForm, removeCalf } = useCalvesInCalvingForm(useSubmitActivity());
  const [removing, setRemoving] = useState<number>();
  const openForm = (initialValues: AnimalFormValues, index?: number) =>
    openCalfForm({ initialValues, breedingValues, hasBirthingEase: hasBirthingEase(), index });
  const isFirst = calves.length === 0;
  const add = t(isFirst ? 'ADD_CALF' : 'ADD_ANOTHER_CALF');
  const purpose = isFirst ? 'BUTTON_TO_ADD_CALF_DETAIL' : 'BUTTON_IF_YOU_WANT_TO_ADD_MORE';
  const tagOf = ({ EAR_TAG_COLOR_ID: colorId }: AnimalFormValues) => ({
    colorId: Number(colorId),
    colorCode: colors.find(({ sv_id }) => sv_id === colorId)?.description,
  });
  return (
    <View style={styles.section}>
      <Text variant="title" role="heading">
        {t('CALF_DETAIL')}
      </Text>
      {isFirst && <Text>{t('NO_CALF_ADDED_YET')}</Text>}
      {calves.map((calf, at) => (
        <RecordListRow
          // Two calves can have the same ear tag.
          // biome-ignore lint/suspicious/noArrayIndexKey: a row has no state.
          key={at}
          title={calf.VISUAL_ID ?? ''}
          picture={<EarTag animal={tagOf(calf)} size={28} />}
          right={
            <View style={styles.buttons}>
              <IconButton
                icon="delete"
                label={`${t('DELETE_CALF')} ${calf.VISUAL_ID}`}
                onPress={() => setRemoving(at)}
              />
              <IconButton
                icon="edit"
                label={`${t('EDIT_CALF')} ${calf.VISUAL_ID}`}
                onPress={() => openForm(calf, at)}
              />
            </View>
          }
        >
          <ChipList>
            <Chip
              dot={animalStatusColor(Number(calf.STATUS))}
              text={findSelectedName(statuses, calf.STATUS)}
            />
            <Chip
              icon={getAnimalTypeIcon(animalTypeIds.Calf)}
              text={findSelectedName(sexes, calf.SEX)}
            />
          </ChipList>
        </RecordListRow>
      ))}
      {calves.length < MAX_CALVES_PER_CALVING && (
        <>
          <Text>{`${t('TAP_THE')} "${add}" ${t(purpose)}`}</Text>
          <Button look="outline" icon="plus" label={add} onPress={() => openForm(newCalf())} />
        </>
      )}
      <ConfirmSheet
        open={removing !== undefined}
        onClose={() => setRemoving(undefined)}
        warningIcon
        title={t('DELETE_CALF')}
        message={t('CONFIRM_DELETE_MESSAGE')}
        onConfirm={() => removing !== undefined && removeCalf(removing)}
      />
    </View>
  );
}

const styles = StyleSheet.create({
  section: { gap: spacing.m },
  buttons: { flexDirection: 'row' },
});
