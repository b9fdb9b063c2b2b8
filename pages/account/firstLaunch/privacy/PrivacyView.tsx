import type { ReactNode } from 'react';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { useProfileMedia } from '#people/media/useProfileMedia.ts';
import { useShell } from '#shell/kernel/ShellProvider.tsx';
import type { IconName } from '#ui/icons/drawings.ts';
import { Icon } from '#ui/icons/Icon.tsx';
import { Presence } from '#ui/people/Presence.tsx';
import { UserAvatar } from '#ui/people/UserAvatar.tsx';
import { cast } from '../../setup/cast.ts';
import { Portrait } from '../../setup/Portrait.tsx';
import { WithAccount } from './AccountShell.tsx';
import { type Circle, type Reach, reachOf } from './reach.ts';
import { useReach } from './useReach.ts';
import './PrivacyView.css';

const circles = [
  ['everyone', 'privacy.friendRequests.everyone'],
  ['communities', 'privacy.friendRequests.communityMembers'],
  ['friends', 'privacy.dm.friends'],
] as const satisfies readonly (readonly [Circle, string])[];

/** What a new account begins with. */
const open: Reach = { requests: 'everyone', messages: 'everyone', profile: 'everyone', isOnlineShown: true };

export const PrivacyView = () => (
  <WithAccount
    otherwise={
      <Circles
        reach={open}
        name={cast.elif.name}
        face={mark => (
          <Portrait of={cast.elif} size={48}>
            {mark}
          </Portrait>
        )}
      />
    }
  >
    <OwnCircles />
  </WithAccount>
);

function OwnCircles() {
  const { userId } = useShell();
  const reach = useReach();
  const { record } = useProfileMedia(userId);
  if (!record) return null;
  const { displayName, avatar } = record;
  const name = displayName ?? '';
  const face = (mark: ReactNode) => (
    <UserAvatar displayName={name} seed={userId} pictures={[avatar.thumbnailUrl, avatar.url]} size={48} alt="">
      {mark}
    </UserAvatar>
  );
  return <Circles reach={reach} name={name} face={face} />;
}

interface CirclesProps {
  reach: Reach;
  name: string;
  /** With what sits at its corner. */
  face(mark: ReactNode): ReactNode;
}

/** The same person in the eyes of three circles. */
function Circles({ reach, name, face }: CirclesProps) {
  const { t } = useTranslation('firstLaunch');
  return (
    <section className="account-first-launch-scene account-seen" aria-label={t('privacy.preview')}>
      {circles.map(([circle, people]) => {
        const { canSee, canAsk, canWrite, isOnline } = reachOf(circle, reach);
        return (
          <article key={circle}>
            {face(isOnline && <Presence status="online" />)}
            <p>
              <small>{t(people)}</small>
              <b>{name}</b>
            </p>
            <ul>
              <Deed isOpen={canSee} icon="userCircle" name={t('ready.privacyProfile')} />
              {canAsk !== undefined && <Deed isOpen={canAsk} icon="userPlus" name={t('ready.privacyFriendRequests')} />}
              <Deed isOpen={canWrite} icon="chatCircle" name={t('ready.privacyDirectMessages')} />
            </ul>
          </article>
        );
      })}
    </section>
  );
}

const Deed = ({ isOpen, icon, name }: { isOpen: boolean; icon: IconName; name: string }) => (
  <li data-open={isOpen}>
    <Icon name={isOpen ? icon : 'lock'} size={14} filled={isOpen} />
    {name}
  </li>
);
