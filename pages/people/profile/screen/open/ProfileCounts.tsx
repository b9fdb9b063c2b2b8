import { useEffect, useRef } from 'react';
import { writeNumber } from '#i18n/languages/writeNumber.ts';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { useShell } from '#shell/kernel/ShellProvider.tsx';
import type { MemberProfile } from '../../../records/memberProfile.ts';
import { PROFILE_COUNT_KEYS, type ProfileActivityCardSet } from '../../profileCards.ts';
import type { ConnectionsTab } from '../connections/ProfileConnectionsPanel.tsx';

const loadDialog = async () => (await import('../connections/ProfileConnectionsPanel.tsx')).ProfileConnectionsPanel;

interface ProfileCountsProps {
  profile: MemberProfile;
  counts: ProfileActivityCardSet['counts'];
  onChanged(): void;
}

/** How many people somebody knows, as far as this viewer may know. Each count leads to them. */
export function ProfileCounts({ profile, counts, onChanged }: ProfileCountsProps) {
  const { t, locale } = useTranslation('profile');
  const { dialogs } = useShell();
  const { id: userId, displayName: name } = profile;
  const { showFriends, showFollows } = profile.privacy;
  const leave = useRef(() => {});
  // Whoever closes their profile, or one of these lists, closes it also to those who are looking at it.
  // biome-ignore lint/correctness/useExhaustiveDependencies: each change may have closed one
  useEffect(() => () => leave.current(), [showFriends, showFollows]);
  const shown = PROFILE_COUNT_KEYS.filter(kind => counts[kind] !== undefined);
  function open(first: ConnectionsTab) {
    leave.current = dialogs.open(loadDialog, {
      userId,
      name,
      first,
      onChanged,
      canSeeFriends: shown.includes('friends'),
      canSeeFollows: shown.includes('followers'),
    });
  }
  return (
    <div className="people-page-counts">
      {shown.map(kind => (
        <button key={kind} type="button" onClick={() => open(kind)}>
          <b>{writeNumber(counts[kind] ?? 0, locale)}</b> {t(`count.${kind}`, { count: counts[kind] ?? 0 })}
        </button>
      ))}
    </div>
  );
}
