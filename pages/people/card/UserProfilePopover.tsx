import { useState } from 'react';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { useShell, useShellValue } from '#shell/kernel/ShellProvider.tsx';
import type { OverlayState } from '#shell/notices/overlays.ts';
import { Popover } from '#ui/layers/Popover.tsx';
import { ProfileCard } from './ProfileCard.tsx';
import { useProfileDetails } from './useProfileDetails.ts';

/** The card of whoever was pressed, beside them. */
export function UserProfilePopover() {
  const profile = useShellValue(
    shell => shell.overlays,
    ({ profile }) => profile,
  );
  return profile && <OpenCard key={`${profile.member.userId} ${profile.x} ${profile.y}`} {...profile} />;
}

const middleOfWindow = () => ({ x: innerWidth / 2 - 160, y: innerHeight / 4 });

function OpenCard({ member, x, y }: NonNullable<OverlayState['profile']>) {
  const { t } = useTranslation('profile');
  const { overlays } = useShell();
  const [anchor] = useState(() => (x === undefined || y === undefined ? middleOfWindow() : { x, y }));
  const details = useProfileDetails(member);
  return (
    <Popover
      anchor={details ? anchor : null}
      side="right"
      margin={20}
      label={t('popover.preview', { name: details?.profile?.displayName ?? member.displayName })}
      className="people-card"
      onClose={overlays.closeProfile}
    >
      {details && <ProfileCard member={member} details={details} />}
    </Popover>
  );
}
