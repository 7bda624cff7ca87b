import type { ListKind } from '@/constants/choiceLists';
import type { FormField, Preference } from '@/database/tables/jsonColumnContents';
import type { OutlineCorner } from '@/utils/pastureGeometry';
import type { IdempotencyKey, Timestamps } from './apiTypes';

/**
 * Requests to the server and its responses for pastures, groups, workers, finances and lists of
 * choices.
 */

interface NameAndDescription {
  name: string;
  description: string;
}

export interface DescribedRecord extends Timestamps, NameAndDescription {}

export interface GroupRecord extends DescribedRecord {
  /**
   * True if the group of animals was deleted. The server still sends it, because older activities
   * may refer to it. If no record of a response has this field, the device keeps its own values.
   */
  isDeleted?: boolean | null;
}

export type GroupBody = NameAndDescription;

export interface PastureBody extends NameAndDescription {
  ranchId?: number;
  acres: number | string | null;
  cost?: number | string | null;
  paymentDate?: string | null;
  pastureFrequencyId?: number | null;
  pastureOwnershipId?: number | null;
  frontendBatchId?: string;
  centralLat?: number | null;
  centralLon?: number | null;
  polygon?: OutlineCorner[] | null;
}

export interface PastureRecord extends DescribedRecord {
  isDeleted?: boolean;
  ranch: { id: number } | null;
  acres: number | string | null;
  cost: number | null;
  paymentDate: string | null;
  pastureFrequencyId: number | null;
  pastureOwnershipId: number | null;
  centralLat: number | null;
  centralLon: number | null;
  polygon: OutlineCorner[] | null;
  animal_count: number | null;
  administratedBy: string | null;
}

export interface EarTagColorRecord extends DescribedRecord {
  specieId: number;
}

export interface WorkerRecord extends Timestamps {
  fullName: string;
  email: string;
  languageId: number;
  languageLocale: string;
  cellNumber: string | null;
  phoneNumber: string | null;
  animalCount: number;
  isActive: boolean;
  roleId: number;
  roleName: string;
  isEmailVerified: boolean;
  isDeleted: boolean;
}

export interface NewWorker extends IdempotencyKey {
  fullName: string;
  email: string;
  role: 2;
  languageId: number;
}

export interface WorkerBody {
  userId: number;
  fullName: string;
  email: string;
  password: string | null;
  status: boolean;
}

export interface ProfileBody {
  userId: number;
  fullName: string;
  languageId: number;
  ranchName: string;
  password?: string;
}

export type PreferenceChange = Pick<Preference, 'fieldKey' | 'fieldValue'>;

interface FinanceFields {
  financeTypeId: number;
  financeDetailId: number;
  recordDate: string;
  paymentDate: string;
  notes: string;
  amount: number;
  financeCustomerId: number;
  financeVendorId: number;
}

export interface FinanceRecord extends FinanceFields {
  financeId: number;
  financeType: string;
  financeDetails: string;
  administrator: string;
  isDeleted: boolean;
  frontendBatchId?: string | null;
  createdOn: string;
  modifiedOn?: string | null;
}

export interface FinanceBody
  extends IdempotencyKey,
    Omit<FinanceFields, 'financeCustomerId' | 'financeVendorId'> {
  isDeleted: boolean;
  priceUnitId: number | string;
  administratedById: number;
  financeCustomerId?: number;
  financeVendorId?: number;
}

export interface FinanceResponse extends Timestamps {
  amount: number;
  financeDetailId: number;
  financeDetail: { financeTypeId: number };
  isDeleted: boolean;
  recordDate: string;
  paymentDate: string;
  customerId: number;
  vendorId: number;
}

export interface FinanceOptionRecord extends Timestamps {
  value: string;
}

export interface FinanceOptionLists {
  financeTypes: FinanceOptionRecord[];
  expenseDetails: FinanceOptionRecord[];
  incomeDetails: FinanceOptionRecord[];
}

export interface NewFinanceDetail extends IdempotencyKey {
  financeDetail: string;
  /** Server id of the finance type: income or expense. */
  financeId: number;
}

export interface FinanceDetailRecord extends Timestamps {
  name: string;
  financeTypeId: number;
}

export interface ListValueRecord extends DescribedRecord {
  specieId: number;
  isEditable: boolean;
  isDeleted: boolean;
}

export interface ListRecord {
  enumKey: ListKind;
  enumValues?: ListValueRecord[] | null;
}

/**
 * Searches a list of choices, such as breeds, for a name. If the list does not contain the name,
 * the server adds it.
 */
export interface ListValueSearch {
  search: string;
  includeDeleted: boolean;
  enums: [ListKind];
  specieId: 0;
  frontendBatchId?: string;
}

export interface ListValueDeletion {
  enumType: ListKind;
  id: number;
  frontendBatchId: string;
}

export type ListValueChange = ListValueDeletion & NameAndDescription;

export interface FormRecord extends NameAndDescription {
  id: number;
  dataKey: string;
  fields: FormField[][];
  created_at?: string;
  updated_at?: string;
}
