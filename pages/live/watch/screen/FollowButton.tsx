/*
 * Shows whether the person follows somebody and switches that on a click. The state is read from
 * the shared followedUsers store, so the button holds nothing of its own but the busy flag, and a
 * failed change only leads to a notice.
 */
import { useState } from 'react';
import { useStoreValue } from '#core/state/useStoreValue.ts';
import { followedUsers } from '#people/relations/followedUsers.ts';
import { useShell } from '#shell/kernel/ShellProvider.tsx';
import { pushFailure } from '#shell/notices/socialError.ts';
import { Button } from '#ui/controls/Button.tsx';
import { liveNowText } from '../../texts/liveNowText.ts';

/** Whoever follows somebody hears when they are live again. */
export function FollowButton({ userId, name }: { userId: string; name: string }) {
  const followed = useShell().use(followedUsers);
  const { t } = liveNowText.useTexts();
  // The label, icon and aria-pressed follow the store alone: a click changes them when the store's
  // ids change.
  const isFollowed = useStoreValue(followed, ids => ids.includes(userId));
  const [isBusy, setBusy] = useState(false);

  async function toggle() {
    setBusy(true);
    // Asks for the opposite of what was shown at the last render.
    const answer = await followed.setFollowed(userId, !isFollowed);
    setBusy(false);
    if (!answer.ok) pushFailure(answer.error);
  }
  return (
    <Button
      kind={isFollowed ? 'default' : 'primary'}
      icon={isFollowed ? 'check' : 'plus'}
      busy={isBusy}
      aria-pressed={isFollowed}
      aria-label={t(isFollowed ? 'card.unfollowAria' : 'card.followAria', { name })}
      onClick={toggle}
    >
      {t(isFollowed ? 'card.following' : 'card.follow')}
    </Button>
  );
}
