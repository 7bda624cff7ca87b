import { useFormFields } from '@/components/fields/FormFields';
import type { ListItemKey } from '@/components/fields/listItemIdsAndNames';
import { createSelectPropsWithAddButton } from '@/components/fields/useSelectPropsWithAddButton';
import { required } from '@/components/fields/validators';
import { Chip, ChipList } from '@/components/records/Chip';
import {
  addMaintenanceType,
  getActivityMaintenanceType,
} from '@/core/activities/pastureMaintenanceTypes';
import { useTranslate } from '@/localization/i18n';
import { useActiveWorkers, useUser } from '@/store/ranchDataHooks';
import { useAppDispatch, useAppSelector } from '@/store/store';
import { onlyLetterAlphabetsSpaces } from '@/utils/inputPatterns';
import { useParams } from '../../navigation';
import { AppDefinedActivityScreen } from '../AppDefinedActivityScreen';
import { notesField, rejectDatesBeforeField } from '../commonActivityFields';
import { type CostValues, createEmptyCostValues, useCostFields } from '../useCostFields';

interface Values extends CostValues {
  MAINTENANCE_TYPE: ListItemKey;
  MAINTENANCE_START_DATE: Date;
  MAINTENANCE_END_DATE: Date;
  MAINTENANCE_MOVEMENT_BY: number;
  NOTES: string;
}

/** Returns the options for the type of pasture maintenance. Users can add their own types. */
function useMaintenanceTypes() {
  const t = useTranslate();
  const dispatch = useAppDispatch();
  const types = useAppSelector(({ activity }) => activity.maintenanceTypes);
  const add = (name: string) =>
    dispatch(addMaintenanceType({ name: name.trim(), description: '' }));
  return {
    ...createSelectPropsWithAddButton(
      types,
      {
        add: 'ADD_MAINTENANCE_TYPE',
        name: 'MAINTENANCE_TYPE',
        placeholder: 'PLACEHOLDER_MAINTENANCE_TYPE',
        taken: 'MAINTENANCE_TYPE_ALREADY_EXISTS',
        minLength: 3,
        maxLength: 50,
        pattern: onlyLetterAlphabetsSpaces,
      },
      add,
      t,
    ),
    onOpen: () => void dispatch(getActivityMaintenanceType()).catch(console.log),
  };
}

/**
 * Returns the properties that identify a type of pasture maintenance: the server id if the given id
 * is a number, the local id if it is text.
 */
const maintenanceTypeIds = (type: ListItemKey) =>
  typeof type === 'string'
    ? { maintenanceTypeId: 0, maintenanceTypeLocalId: type }
    : { maintenanceTypeId: type };

export function PastureMaintenance() {
  const { pastures = [] } = useParams('PastureMaintenance');
  const types = useMaintenanceTypes();
  const workers = useActiveWorkers();
  const form = useFormFields<Values>({
    defaultValues: {
      MAINTENANCE_TYPE: '',
      MAINTENANCE_START_DATE: new Date(),
      MAINTENANCE_END_DATE: new Date(),
      ...createEmptyCostValues(),
      MAINTENANCE_MOVEMENT_BY: useUser().id,
      NOTES: '',
    },
  });
  const { fields, toActivityProperties, toFinanceRecord } = useCostFields(form, {
    kind: 'pastureMaintenance',
    label: 'MAINTENANCE_COST',
    placeholder: 'PLACEHOLDER_MAINTENANCE_COST',
    info: ['PASTURE_COST_TOOLTIP', 'PASTURE_COST_TOOLTIP_BUTTON'],
    paymentDateLabel: 'MAINTENANCE_PAYMENT_DATE',
    count: pastures.length,
    by: 'FOR_EACH_PASTURE',
  });
  return (
    <AppDefinedActivityScreen
      kind="pastureMaintenance"
      form={form}
      subject={
        <ChipList>
          {pastures.map(({ id, name }) => (
            <Chip key={id} icon="fence" text={name ?? ''} />
          ))}
        </ChipList>
      }
      fields={[
        {
          name: 'MAINTENANCE_TYPE',
          label: 'MAINTENANCE_TYPE',
          placeholder: 'SELECT_MAINTENANCE_TYPE',
          control: 'select',
          checks: [required],
          ...types,
        },
        {
          name: 'MAINTENANCE_START_DATE',
          label: 'MAINTENANCE_START_DATE',
          control: 'date',
          checks: [required],
          alsoChecks: 'MAINTENANCE_END_DATE',
        },
        {
          name: 'MAINTENANCE_END_DATE',
          label: 'MAINTENANCE_END_DATE',
          control: 'date',
          allowFuture: true,
          checks: [required, rejectDatesBeforeField('MAINTENANCE_START_DATE')],
        },
        fields.cost,
        fields.payment,
        fields.agent,
        {
          name: 'MAINTENANCE_MOVEMENT_BY',
          label: 'MAINTENANCE_MOVEMENT_BY',
          control: 'select',
          options: workers,
        },
        notesField,
      ]}
      activity={(values) => {
        const { cost, ...payment } = toActivityProperties(values);
        return {
          pastures: pastures.map(({ sv_id }) => sv_id ?? 0),
          activityDate: new Date(),
          ...maintenanceTypeIds(values.MAINTENANCE_TYPE),
          maintenanceStartDate: values.MAINTENANCE_START_DATE,
          maintenanceEndDate: values.MAINTENANCE_END_DATE,
          maintenanceCost: cost,
          ...payment,
          activityContactId: values.MAINTENANCE_MOVEMENT_BY,
          notes: values.NOTES,
          money: toFinanceRecord(values),
        };
      }}
    />
  );
}
