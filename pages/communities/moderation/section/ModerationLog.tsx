import { useLoaded } from '#core/loading/useLoaded.ts';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { WhenLoaded } from '#shell/notices/WhenLoaded.tsx';
import { Button } from '#ui/controls/Button.tsx';
import { GroupHeading } from '#ui/lists/GroupHeading.tsx';
import { AuditEntryRow } from '../../audit/AuditEntryRow.tsx';
import { auditLogService } from '../../audit/auditLogService.ts';
import type { WorkspaceCommunity } from '../../records/workspaceCommunity.ts';

const shownEntries = 3;

/** The latest that moderators have done, and the way to all of it. */
export function ModerationLog({ community, onOpenAll }: { community: WorkspaceCommunity; onOpenAll(): void }) {
  const { t } = useTranslation('community');
  const { t: tCommon } = useTranslation('common');
  const log = useLoaded(community.id, () => auditLogService.list(community.id));
  return (
    <WhenLoaded loaded={log} skeleton={null}>
      {all => {
        const entries = all.filter(({ actionType }) => actionType === 'moderation_action').slice(0, shownEntries);
        if (!entries.length) return null;
        return (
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
        );
      }}
    </WhenLoaded>
  );
}
