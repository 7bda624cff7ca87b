import { useNavigation } from '@react-navigation/native';
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { Banner } from '@/components/Banner';
import { Button } from '@/components/Button';
import { EmptyState } from '@/components/EmptyState';
import { Header } from '@/components/Header';
import { useAttempt } from '@/components/hooks/useAttempt';
import { Screen } from '@/components/Screen';
import { space } from '@/components/theme';
import { OFFBOARDING_EVENT_INFO } from '@/constants/analyticsEvents';
import {
  canBePdf,
  type Report,
  requestPdf,
  savePdf,
  saveSpreadsheet,
} from '@/core/reports/reportFiles';
import { registerForPushNotifications } from '@/core/session/session';
import { useTranslate } from '@/localization/i18n';
import { getOffBoarding } from '@/services/analytics/events';
import { isOnline } from '@/services/http/client';
import { useUser } from '@/store/hooks';
import { useAppDispatch, useAppSelector } from '@/store/store';
import { useParams } from '../navigation';
import { usePdfStatus } from './usePdfStatus';

/** What a card or a push knows of the report; the rest stands in the list of reports. */
function useReport(): Report {
  const { reportId: id = 0, reportName, reportUrl, reportType } = useParams('ReportsInventory');
  const activity = useAppSelector(({ reports }) => reports.activitiesReports?.activitiesReports);
  const cattle = useAppSelector(({ reports }) => reports.cattleReports?.cattleReports);
  const type = reportType === 'activities' ? 'activities' : 'cattle';
  const listed = (type === 'activities' ? activity : cattle)?.find((one) => one.id === id);
  return {
    type,
    id,
    name: reportName ?? listed?.name ?? '',
    url: reportUrl ?? listed?.url ?? '',
    activityTypeId: activity?.find((one) => one.id === id)?.activityTypeId,
  };
}

/** A report as a file: a spreadsheet at once, a PDF once the back end has written it. */
export function ReportScreen() {
  const t = useTranslate();
  const dispatch = useAppDispatch();
  const navigation = useNavigation();
  const { jobId, attachmentUrl } = useParams('ReportsInventory');
  const report = useReport();
  const user = useUser();
  const ranch = useAppSelector((state) => state.user.ranch);
  const sheet = useAttempt();
  const order = useAttempt();
  /** The file may be gone from where it lay: another one can be ordered. */
  const [expired, setExpired] = useState(false);
  const pdf = usePdfStatus(report.id, {
    jobId,
    address: attachmentUrl,
    onReady: () => order.say(t('PDF_GENERATED_SUCCESSFULLY')),
  });

  /** In the user's words, whatever went wrong with a file. */
  const inWords = async (work: () => Promise<unknown>) => {
    if (!(await isOnline())) throw new Error(t('CONNECTION_ERROR'));
    await work().catch((failure) => {
      console.log('reports: file', failure);
      throw new Error(t('ERROR_DOWNLOADING_FILE'));
    });
  };

  const generate = () => {
    getOffBoarding(OFFBOARDING_EVENT_INFO.reports_download_pdf);
    return order.attempt('reports: order', async () => {
      if (!(await isOnline())) throw new Error(t('CONNECTION_ERROR'));
      if (!(await canBePdf(report))) throw new Error(t('PDF_FILE_DOWNLOAD_ERROR_LIMIT'));
      // Its push says that the report is ready.
      await dispatch(registerForPushNotifications());
      pdf.follow(await requestPdf(report));
      setExpired(false);
    });
  };

  const download = async () => {
    const saved = await order.attempt('reports: download', () =>
      inWords(() => savePdf(report, pdf.address ?? '')),
    );
    setExpired(!saved);
    if (saved) pdf.forget();
  };

  const saveAsSheet = async () => {
    getOffBoarding(OFFBOARDING_EVENT_INFO.reports_download_excel);
    const author = { ranch: ranch?.name ?? '', user: user.fullName };
    const saved = await sheet.attempt('reports: spreadsheet', () =>
      inWords(() => saveSpreadsheet(report, author)),
    );
    if (saved) sheet.say(t('REPORTS_DOWNLOADED_SUCCESSFULLY'));
  };

  return (
    <Screen
      header={<Header title={report.name || t('REPORTS')} onBack={navigation.goBack} />}
      toast={order.toast ?? sheet.toast}
    >
      {pdf.writing && <Banner icon="withdrawal" text={t('FILE_IN_PROCESS_MESSAGE')} />}
      {pdf.failed && <Banner icon="warning" text={t('PDF_FAILED')} />}
      <EmptyState
        illustration="list"
        message={t('AVAILABLE_ON_WEB_APPLICATION')}
        description={t('AVAILABLE_ON_WEB_APPLICATION_DESCRIPTION')}
        action={
          <View style={styles.buttons}>
            {pdf.address && (
              <Button
                label={t('READY_TO_DOWNLOAD')}
                loading={order.busy}
                onPress={() => void download()}
              />
            )}
            {(!pdf.address || expired) && (
              <Button
                look={pdf.address ? 'secondary' : 'primary'}
                label={t('GENERATE_PDF_REPORT')}
                loading={order.busy || pdf.writing}
                onPress={() => void generate()}
              />
            )}
            <Button
              look="secondary"
              label={t('DOWNLOAD_EXCEL_REPORT')}
              loading={sheet.busy}
              onPress={() => void saveAsSheet()}
            />
          </View>
        }
      />
    </Screen>
  );
}

const styles = StyleSheet.create({
  buttons: { alignSelf: 'stretch', gap: space.l, paddingTop: space.l },
});
