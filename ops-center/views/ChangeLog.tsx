import { dateTimeService } from '#core/settings/dateTimeService.ts';
import { Button } from '#ui/controls/Button.tsx';
import { pushToast } from '#ui/layers/ToastRegion.tsx';
import { Timeline } from '#ui/lists/Timeline.tsx';
import { EmptyRoom } from '#ui/notices/EmptyRoom.tsx';
import { usePlanning } from '../frame/planningContext.ts';
import { useSaveFile } from '../frame/useSaveFile.ts';
import { interactionAuditMessage } from '../plan/changes.ts';

export function SaveLog() {
  const { t, plan } = usePlanning();
  const saveFile = useSaveFile();
  async function save() {
    const log = JSON.stringify({ scope: 'local-plan-only', audit: plan.audit }, null, 2);
    if (await saveFile('zuvan-yerel-plan-gunlugu.json', log)) pushToast(t('planReady'), 'success');
  }
  if (!plan.audit.length) return null;
  return (
    <Button icon="download" onClick={save}>
      {t('saveLog')}
    </Button>
  );
}

/** What has been changed in the plan on this computer. */
export function ChangeLog() {
  const { t, plan } = usePlanning();
  if (!plan.audit.length) return <EmptyRoom scene="shelf" title={t('noChanges')} />;
  return (
    <Timeline
      rows={plan.audit.map((change, at) => ({
        id: `${change.at} ${at}`,
        title: interactionAuditMessage(change, t),
        detail: dateTimeService.formatMessageTime(change.at),
      }))}
    />
  );
}
