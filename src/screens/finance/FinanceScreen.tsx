import { useNavigation } from '@react-navigation/native';
import { useState } from 'react';
import { Button } from '@/components/Button';
import { Header } from '@/components/Header';
import { IconButton } from '@/components/IconButton';
import { Screen } from '@/components/Screen';
import { countFilters } from '@/components/sheets/FilterSheet';
import { Tabs } from '@/components/Tabs';
import { OFFBOARDING_EVENT_INFO } from '@/constants/analyticsEventsOfSignedInUsers';
import { useTranslate } from '@/localization/i18n';
import { getOffBoarding } from '@/services/analytics/trackEvent';
import { useAppSelector } from '@/store/store';
import { openRoute } from '../navigation';
import { FinanceFilterSheet } from './FinanceFilterSheet';
import { FinanceHistory } from './FinanceHistory';
import { FinanceSummary } from './FinanceSummary';

const { finance_summary, finance_history, add_finance_record } = OFFBOARDING_EVENT_INFO;

/** Screen with two tabs: a summary and a list of the ranch's income and expenses. */
export function FinanceScreen() {
  const t = useTranslate();
  const navigation = useNavigation();
  const [tab, setTab] = useState(0);
  const [filtering, setFiltering] = useState(false);
  const filters = useAppSelector(({ finance }) => finance.financeFilters);
  const count = countFilters(filters);
  return (
    <Screen
      scroll={false}
      header={
        <Header
          title={t('FINANCE_MANAGEMENT')}
          onBack={navigation.goBack}
          bottomLine={false}
          right={
            tab === 1 && (
              <IconButton
                icon="filter"
                label={t('FILTERS')}
                badge={count}
                onPress={() => setFiltering(true)}
              />
            )
          }
        />
      }
      footer={
        tab === 0 && (
          <Button
            icon="plus"
            label={t('ADD_RECORD')}
            onPress={() => {
              getOffBoarding(add_finance_record);
              openRoute('AddFinanceRecord');
            }}
          />
        )
      }
    >
      <Tabs
        index={tab}
        onPress={(index) => {
          getOffBoarding(index === 0 ? finance_summary : finance_history);
          setTab(index);
        }}
        tabs={[
          { key: 'summary', name: t('SUMMARY') },
          { key: 'history', name: t('HISTORY') },
        ]}
      />
      {tab === 0 ? (
        <FinanceSummary />
      ) : (
        // When the filters change, this React key changes too, which deselects all records.
        // Otherwise, users could delete records that the new filters hide.
        <FinanceHistory key={JSON.stringify(filters)} filters={filters} filtered={count > 0} />
      )}
      <FinanceFilterSheet open={filtering} onClose={() => setFiltering(false)} />
    </Screen>
  );
}
