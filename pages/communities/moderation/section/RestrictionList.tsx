import { useState } from 'react';
import { useLoaded } from '#core/loading/useLoaded.ts';
import { dateTimeService } from '#core/settings/dateTimeService.ts';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { findPerson } from '#people/opening/openProfile.ts';
import { useShell } from '#shell/kernel/ShellProvider.tsx';
import { WhenLoaded } from '#shell/notices/WhenLoaded.tsx';
import { Button } from '#ui/controls/Button.tsx';
import { ListRow } from '#ui/lists/ListRow.tsx';
import { MemberAvatar } from '#ui/people/MemberAvatar.tsx';
import { type MemberRestriction, memberManagementService } from '../memberManagementService.ts';
import { LiftRestrictionDialog } from './LiftRestrictionDialog.tsx';

/** Shows itself only where somebody is restricted. */
export function RestrictionList({ communityId }: { communityId: string }) {
  const { t } = useTranslation('community');
  const shell = useShell();
  const restrictions = useLoaded(communityId, () => memberManagementService.listModerationStates(communityId));
  const [lifted, setLifted] = useState<MemberRestriction>();
  return (
    <WhenLoaded loaded={restrictions} skeleton={null} empty={null}>
      {all => (
        <section>
          <h3>{t('moderation.restricted')}</h3>
          {all.map(restriction => {
            const { type, userId, displayName, reason, expiresAt, createdAt } = restriction;
            const time = dateTimeService.formatCompactDateTime(expiresAt ?? createdAt);
            const person = findPerson(shell, userId) ?? { userId, displayName };
            return (
              <ListRow
                key={`${type} ${userId}`}
                start={<MemberAvatar member={person} size={36} imageAlt="" />}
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
              onLifted={restrictions.reload}
              onClose={() => setLifted(undefined)}
            />
          )}
        </section>
      )}
    </WhenLoaded>
  );
}
