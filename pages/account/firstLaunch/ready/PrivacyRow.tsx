import { useFailure } from '#core/loading/useFailure.ts';
import { useLoaded } from '#core/loading/useLoaded.ts';
import { joinLabel } from '#i18n/translation/joinLabel.ts';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { useShell } from '#shell/kernel/ShellProvider.tsx';
import { confirmPrivacy } from '../../setup/confirmPrivacy.ts';
import { useReach } from '../../setup/useReach.ts';
import { ReadySectionView } from './ReadySectionView.tsx';

const askers = {
  everyone: 'privacy.friendRequests.everyone',
  community_members: 'privacy.friendRequests.communityMembers',
  friends_of_friends: 'privacy.friendRequests.friendsOfFriends',
  nobody: 'privacy.friendRequests.nobody',
} as const;
const writers = { everyone: 'privacy.dm.everyone', friends: 'privacy.dm.friends', no_one: 'privacy.dm.noOne' } as const;
const viewers = {
  everyone: 'privacy.profile.everyone',
  shared_communities: 'privacy.profile.sharedCommunities',
  friends: 'privacy.profile.friends',
} as const;

/** Who can reach the signed-in person, as their account has it. */
export function PrivacyRow() {
  const { t, locale } = useTranslation('firstLaunch');
  const shell = useShell();
  const known = useLoaded(shell.userId, () => confirmPrivacy(shell));
  const { requests, messages, profile, isOnlineShown } = useReach();
  const hasFailed = useFailure(known) !== undefined;
  if (known.state === 'waiting') return <ReadySectionView id="privacy" facts={[]} />;
  if (hasFailed) {
    return <ReadySectionView id="privacy" facts={[{ text: t('privacy.loadFailed'), tone: 'broken' }]} />;
  }
  const facts = [
    joinLabel(t('ready.privacyFriendRequests'), t(askers[requests]), locale),
    joinLabel(t('ready.privacyDirectMessages'), t(writers[messages]), locale),
    joinLabel(t('ready.privacyProfile'), t(viewers[profile]), locale),
    t(isOnlineShown ? 'privacy.presence.show' : 'privacy.presence.hide'),
  ];
  return <ReadySectionView id="privacy" facts={facts.map(text => ({ text }))} />;
}
