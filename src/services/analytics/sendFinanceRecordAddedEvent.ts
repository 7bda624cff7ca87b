import { sendEventWithRecord } from './sendFeatureUsageEvents';

interface FinanceEventDetails {
  type: string;
  category: string;
  amount: number | string;
  currency: string;
  date: number | string;
}

export const financeLogEvents = ({ type, category, amount, currency, date }: FinanceEventDetails) =>
  sendEventWithRecord('added_finance', {
    added_finance_log_type: type,
    added_finance_log_category: category,
    added_finance_log_amount: amount,
    added_finance_log_currency: currency,
    added_finance_log_date: date,
  });
