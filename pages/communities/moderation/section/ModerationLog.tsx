import { useLoaded } from '#core/loading/useLoaded.ts';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { WhenLoaded } from '#shell/notices/WhenLoaded.tsx';
import { Button } from '#ui/controls/Button.tsx';
import { GroupHeading } from '#ui/lists/GroupHeading.tsx';
import { AuditEntryRow } from '../../audit/AuditEntryRow.tsx';
import { auditLogService } from '../../audit/auditLogService.ts';
import { useNamedPeople } from '../../audit/useNamedPeople.ts';
import type { WorkspaceCommunity } from '../../records/workspaceCommunity.ts';

const latest = { action: 'moderation_action', most: 3 } as const;

/** The latest that moderators have done, and the way to all of it. */
export function ModerationLog({ community: current, onOpenAll }: { community: WorkspaceCommunity; onOpenAll(): void }) {
  const { t } = useTranslation('community');
  const { t: tCommon } = useTranslation('common');
  const log = useLoaded(current.id, () => auditLogService.list(current.id, latest));
  const community = useNamedPeople(current, log.state === 'there' ? log.data : undefined);
  return (
    <WhenLoaded loaded={log} skeleton={null} empty={null}>
      {entries => (
        <section>
          <GroupHeading
            action={
              <Button size="s" kind="quiet" onClick={onOpenAll}>
                {tCommon('communityAdmin.auditLog')}
              </Button>
            }
          >
            {t('moderation.audit')}
          </GroupHeading>
          {entries.map(entry => (
            <AuditEntryRow key={entry.id} entry={entry} community={community} />
          ))}
        </section>
      )}
    </WhenLoaded>
  );
}
