import { useCallback, useState } from 'react';
import { dateTimeService } from '#core/settings/dateTimeService.ts';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { findPerson } from '#people/opening/openProfile.ts';
import { useShell } from '#shell/kernel/ShellProvider.tsx';
import { Button } from '#ui/controls/Button.tsx';
import { ListRow } from '#ui/lists/ListRow.tsx';
import { ErrorRetryCard } from '#ui/notices/ErrorStateCard.tsx';
import { MemberAvatar } from '#ui/people/MemberAvatar.tsx';
import { type MemberRestriction, memberManagementService } from '../memberManagementService.ts';
import { LiftRestrictionDialog } from './LiftRestrictionDialog.tsx';
import { useModerated } from './useModerated.ts';

/** Shows itself only where somebody is restricted. */
export function RestrictionList({ communityId }: { communityId: string }) {
  const { t } = useTranslation('community');
  const shell = useShell();
  const load = useCallback(() => memberManagementService.listModerationStates(communityId), [communityId]);
  const { data: restrictions = [], failure, reload } = useModerated(load);
  const [lifted, setLifted] = useState<MemberRestriction>();
  if (failure) return <ErrorRetryCard onRetry={reload} />;
  if (!restrictions.length) return null;
  return (
    <section>
      <h3>{t('moderation.restricted')}</h3>
      {restrictions.map(restriction => {
        const { type, userId, displayName, reason, expiresAt, createdAt } = restriction;
        const time = dateTimeService.formatCompactDateTime(expiresAt ?? createdAt);
        return (
          <ListRow
            key={`${type} ${userId}`}
            start={<MemberAvatar member={findPerson(shell, userId) ?? { userId, displayName }} size={36} imageAlt="" />}
            title={displayName}
            detail={`${reason} · ${type === 'ban' ? time : t('moderation.timeoutUntil', { time })}`}
            end={
              <Button size="s" onClick={() => setLifted(restriction)}>
                {t(type === 'ban' ? 'moderation.action.unban' : 'moderation.action.untimeout')}
              </Button>
            }
          />
        );
      })}
      {lifted && (
        <LiftRestrictionDialog
          communityId={communityId}
          restriction={lifted}
          onLifted={reload}
          onClose={() => setLifted(undefined)}
        />
      )}
    </section>
  );
}
