/*
 * Previews how the current privacy choices look to strangers, community members and friends.
 * useReach supplies the settings, reachOf turns them into what each circle can do, and each result
 * becomes a card with a face, the name and a list of open or locked deeds.
 */
import type { ReactNode } from 'react';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import type { IconName } from '#ui/icons/drawings.ts';
import { Icon } from '#ui/icons/Icon.tsx';
import { Presence } from '#ui/people/Presence.tsx';
import { type Circle, reachOf } from './reach.ts';
import { useReach } from './useReach.ts';
import './ReachCircles.css';

/**
 * Each entry pairs the circle that reachOf expects with the key of its caption. The literal types
 * are kept, so both can be checked where they are used.
 */
const circles = [
  ['everyone', 'privacy.friendRequests.everyone'],
  ['communities', 'privacy.friendRequests.communityMembers'],
  ['friends', 'privacy.dm.friends'],
] as const satisfies readonly (readonly [Circle, string])[];

interface ReachCirclesProps {
  name: string;
  /** With what sits at its corner. */
  face(mark: ReactNode): ReactNode;
}

/** The signed-in person in the eyes of three circles. */
export function ReachCircles({ name, face }: ReachCirclesProps) {
  const { t } = useTranslation('firstLaunch');
  const reach = useReach();
  return (
    <section className="account-seen" aria-label={t('privacy.preview')}>
      {circles.map(([circle, people]) => {
        // With profile 'shared_communities' and messages 'friends', the communities card shows an
        // open profile but locked messages. Friends get undefined for canAsk, which drops that
        // row, where false would show it locked.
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

/**
 * A closed deed swaps its icon for a lock but keeps its name, so the row still says what is
 * denied.
 */
const Deed = ({ isOpen, icon, name }: { isOpen: boolean; icon: IconName; name: string }) => (
  <li data-open={isOpen}>
    <Icon name={isOpen ? icon : 'lock'} size={14} filled={isOpen} />
    {name}
  </li>
);
