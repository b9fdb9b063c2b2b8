import { useTranslation } from '#i18n/translation/useTranslation.ts';
import type { IconName } from '#ui/icons/drawings.ts';
import { Icon } from '#ui/icons/Icon.tsx';
import { Presence } from '#ui/people/Presence.tsx';
import { cast } from '../../setup/cast.ts';
import { Portrait } from '../../setup/Portrait.tsx';
import { type Circle, type Reach, reachOf } from './reach.ts';
import './PrivacyView.css';

const circles = [
  ['everyone', 'privacy.friendRequests.everyone'],
  ['communities', 'privacy.friendRequests.communityMembers'],
  ['friends', 'privacy.dm.friends'],
] as const satisfies readonly (readonly [Circle, string])[];

/** What a new account begins with. */
const open: Reach = { requests: 'everyone', messages: 'everyone', profile: 'everyone', isOnlineShown: true };

/** The same person in the eyes of three circles. */
export function PrivacyView() {
  const { t } = useTranslation('firstLaunch');
  const reach = open;
  return (
    <section className="account-first-launch-scene account-seen" aria-label={t('privacy.preview')}>
      {circles.map(([circle, name]) => {
        const { canSee, canAsk, canWrite, isOnline } = reachOf(circle, reach);
        return (
          <article key={circle}>
            <Portrait of={cast.elif} size={48}>
              {isOnline && <Presence status="online" />}
            </Portrait>
            <p>
              <small>{t(name)}</small>
              <b>{cast.elif.name}</b>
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
