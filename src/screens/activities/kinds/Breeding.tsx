import { useWatch } from 'react-hook-form';
import { type FormFieldsState, useFormFields } from '@/components/fields/FormFields';
import { findSelectedName } from '@/components/fields/listItemIdsAndNames';
import { matchesPattern, minLengthUnlessEmpty, required } from '@/components/fields/validators';
import { useLocalData } from '@/components/hooks/useLocalData';
import { getAllContainer, getContainer } from '@/core/activities/semenContainers';
import { getBullsOrFemalesForBreeding } from '@/core/animals/findAnimals';
import { useTranslate } from '@/localization/i18n';
import { type TranslatableChoice, translateChoices } from '@/localization/translateChoices';
import { addCurrentTimeOfDay } from '@/utils/dateArithmetic';
import { onlyAlphabetsSpaces } from '@/utils/inputPatterns';
import { useActivityParams } from '../../navigation';
import { AppDefinedActivityScreen } from '../AppDefinedActivityScreen';
import { createDateField, notesField, rejectDatesBeforeField } from '../commonActivityFields';
import { type CostValues, createEmptyCostValues, useCostFields } from '../useCostFields';

const BREEDING_METHODS = [
  { name: 'Natural', sv_id: 1 },
  { name: 'AI', sv_id: 2 },
  { name: 'IVF', sv_id: 3 },
] as const satisfies readonly TranslatableChoice[];

interface Values extends CostValues {
  BREEDING_DATE: Date;
  METHOD: number;
  END_DATE: Date | null;
  DONOR_COW: number;
  TECHNICIAN_NAME: string;
  /** The bulls of a natural breeding, in which several bulls may take part. */
  BULLS: number[];
  BULL: number;
  CONTAINER: string;
  NOTES: string;
}

const [NATURAL, , IVF] = BREEDING_METHODS.map(({ sv_id }) => sv_id);
const isNatural = ({ METHOD }: Values) => METHOD === NATURAL;
const isAssisted = ({ METHOD }: Values) => METHOD !== NATURAL;
const isIvf = ({ METHOD }: Values) => METHOD === IVF;

/**
 * Returns the animals that can be chosen as the bull or the donor cow of a breeding. The animals
 * that are being bred are left out, unless there are no others.
 */
function useMates(parent: 'bull' | 'cow') {
  const t = useTranslate();
  const { animalIds = [] } = useActivityParams();
  const { data = [] } = useLocalData(() => getBullsOrFemalesForBreeding(parent));
  const others = data.filter(({ sv_id }) => !animalIds.includes(sv_id));
  return (others.length > 0 ? others : data).map((mate) => ({
    ...mate,
    name: `${mate.visualId} - ${mate.eid || t('NA')}`,
  }));
}

/** Returns the semen containers of the chosen bull, or all containers if no bull is chosen. */
function useContainers({ control }: FormFieldsState<Values>) {
  const bull = useWatch({ control, name: 'BULL' });
  return useLocalData(() => (bull ? getContainer(bull) : getAllContainer()), bull).data ?? [];
}

export function Breeding() {
  const t = useTranslate();
  const { selectedAnimals = [] } = useActivityParams();
  const bulls = useMates('bull');
  const cows = useMates('cow');
  const form = useFormFields<Values>({
    defaultValues: {
      BREEDING_DATE: new Date(),
      METHOD: 1,
      END_DATE: null,
      DONOR_COW: 0,
      TECHNICIAN_NAME: '',
      BULLS: [],
      BULL: 0,
      CONTAINER: '',
      ...createEmptyCostValues(),
      NOTES: '',
    },
  });
  const containers = useContainers(form);
  const { fields, toActivityProperties, toFinanceRecord } = useCostFields(form, {
    kind: 'breeding',
    label: 'BREEDING_COST',
    placeholder: 'PLACEHOLDER_BREEDING_COST',
    info: ['BREEDING_COST_TOOLTIP', 'BREEDING_COST_TOOLTIP_BUTTON'],
    paymentDateLabel: 'PAYMENT_DATE',
    count: selectedAnimals.length,
  });
  return (
    <AppDefinedActivityScreen
      kind="breeding"
      form={form}
      fields={[
        { ...createDateField('BREEDING_DATE'), alsoChecks: 'END_DATE' },
        {
          name: 'METHOD',
          label: 'METHOD',
          control: 'pills',
          options: translateChoices(t, BREEDING_METHODS),
          checks: [required],
          alsoSets: () => ({ BULLS: [], BULL: 0, CONTAINER: '' }),
        },
        {
          name: 'END_DATE',
          label: 'END_DATE',
          control: 'date',
          allowFuture: true,
          checks: [rejectDatesBeforeField('BREEDING_DATE')],
          shown: isNatural,
        },
        {
          name: 'DONOR_COW',
          label: 'DONOR_COW',
          placeholder: 'SELECT_DONOR_COW_DOT',
          heading: t('SELECT_DONOR_COW'),
          control: 'select',
          options: cows,
          checks: [required],
          shown: isIvf,
        },
        {
          name: 'TECHNICIAN_NAME',
          label: 'NAME_TECHNICIAN',
          placeholder: 'PLACEHOLDER_TECHNICIAN_NAME',
          maxLength: 50,
          checks: [
            matchesPattern(onlyAlphabetsSpaces, 'ONLY_ALPHABETS_ALLOWED'),
            minLengthUnlessEmpty(3),
          ],
          shown: isAssisted,
        },
        {
          name: 'BULLS',
          label: 'BULL',
          placeholder: 'SELECT_SIRE',
          control: 'manySelect',
          options: bulls,
          shown: isNatural,
        },
        {
          name: 'BULL',
          label: 'BULL',
          placeholder: 'SELECT_SIRE',
          control: 'select',
          options: bulls,
          alsoSets: () => ({ CONTAINER: '' }),
          shown: isAssisted,
        },
        {
          name: 'CONTAINER',
          label: 'CONTAINER',
          placeholder: 'SELECT_CONTAINER',
          control: 'select',
          options: containers,
          shown: (values) => isAssisted(values) && containers.length > 0,
        },
        fields.payment,
        fields.cost,
        fields.agent,
        notesField,
      ]}
      activity={(values, animals) => {
        const bullIds = isNatural(values) ? values.BULLS : [values.BULL].filter(Boolean);
        return {
          animals,
          activityDate: addCurrentTimeOfDay(values.BREEDING_DATE),
          breedingDate: addCurrentTimeOfDay(values.BREEDING_DATE),
          breedingMethodId: values.METHOD,
          breedingMethod: findSelectedName(BREEDING_METHODS, values.METHOD),
          endDate: values.END_DATE && addCurrentTimeOfDay(values.END_DATE),
          technicianName: values.TECHNICIAN_NAME,
          donorCow: values.DONOR_COW || undefined,
          donorCowVisualId: cows.find(({ sv_id }) => sv_id === values.DONOR_COW)?.visualId,
          bull: bullIds,
          bullVisualId: bullIds.map(
            (id) => bulls.find(({ sv_id }) => sv_id === id)?.visualId ?? '',
          ),
          semenContainerId: String(values.CONTAINER),
          semenContainer: findSelectedName(containers, values.CONTAINER),
          ...toActivityProperties(values),
          notes: values.NOTES,
          money: toFinanceRecord(values),
        };
      }}
    />
  );
}
