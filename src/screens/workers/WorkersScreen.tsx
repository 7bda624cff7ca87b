import { useEffect, useState } from 'react';
import { titleCase } from '@/components/capitalization';
import { useActionRunner } from '@/components/hooks/useActionRunner';
import { useLocalData, useLocalDataVersion } from '@/components/hooks/useLocalData';
import { useReportTimeOnScreen } from '@/components/hooks/useReportTimeOnScreen';
import { RecordListScreen } from '@/components/lists/RecordListScreen';
import { Chip } from '@/components/records/Chip';
import { Initials } from '@/components/records/Initials';
import { RecordListRow } from '@/components/records/RecordListRow';
import { OFFBOARDING_EVENT_INFO } from '@/constants/analyticsEventsOfSignedInUsers';
import { colors } from '@/constants/colors';
import { ROLE } from '@/constants/userRolesAndPermissions';
import { getWorker } from '@/core/workers/workerList';
import { useTranslate } from '@/localization/i18n';
import { getOffBoarding } from '@/services/analytics/trackEvent';
import type { Worker } from '@/store/recordTypes';
import { useAppDispatch, useAppSelector } from '@/store/store';
import { openRoute } from '../navigation';
import { InviteWorkerSheet } from './InviteWorkerSheet';

/** Lists the workers who were invited to the ranch, and shows whether each has signed up. */
export function WorkersScreen() {
  const t = useTranslate();
  const dispatch = useAppDispatch();
  const people = useAppSelector(({ worker }) => worker.workers).filter(
    ({ isDeleted }) => !isDeleted,
  );
  const workers = people.filter(({ roleId, sv_id }) => roleId === ROLE.WORKER && sv_id > 0);
  const read = useLocalData(() => dispatch(getWorker()), 'workers', useLocalDataVersion());
  const { say, toast } = useActionRunner();
  const [inviting, setInviting] = useState(false);
  useEffect(() => getOffBoarding(OFFBOARDING_EVENT_INFO.worker_click), []);
  useReportTimeOnScreen(OFFBOARDING_EVENT_INFO.worker_time);

  const row = (worker: Worker) => (
    <RecordListRow
      picture={<Initials name={worker.fullName} />}
      title={titleCase(worker.fullName ?? '')}
      onPress={() => openRoute('WorkerDetail', { seletedworker: worker })}
    >
      <Chip
        dot={worker.isActive ? colors.active : colors.death}
        text={t(worker.isActive ? 'SIGNED_UP' : 'INVITED')}
      />
    </RecordListRow>
  );

  return (
    <RecordListScreen
      of="WORKER"
      illustration="workers"
      items={workers}
      nameOf={({ fullName }) => fullName}
      row={row}
      read={read}
      addLabel={t('ADD_WORKER')}
      onAdd={() => setInviting(true)}
      toast={toast}
    >
      <InviteWorkerSheet
        open={inviting}
        onClose={() => setInviting(false)}
        people={people}
        onInvited={() => {
          setInviting(false);
          say(t('ADD_NEW_WORKER_SUCCESS_MESSAGE'));
        }}
      />
    </RecordListScreen>
  );
}
