import type { ReactNode } from 'react';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { useShell } from '#shell/kernel/ShellProvider.tsx';
import { openProfile } from '../opening/openProfile.ts';
import type { FriendSuggestionRecord } from '../relations/friendState.ts';
import { PersonRow } from '../search/PersonRow.tsx';

interface SuggestedPersonProps {
  person: FriendSuggestionRecord;
  /** The first step towards them. */
  children: ReactNode;
}

/** Somebody whom the person may know, and from where. Whoever shares no community with them may know the name. */
export function SuggestedPerson({ person, children }: SuggestedPersonProps) {
  const { t } = useTranslation('common');
  const { t: tFeed } = useTranslation('feed');
  const shell = useShell();
  const { userId, displayName: name, username, mutualCommunityCount: count, followedByCurrentUser } = person;
  const known = count ? tFeed('discover.mutual', { count }) : `@${username}`;
  return (
    <PersonRow
      person={person}
      size={34}
      detail={followedByCurrentUser ? `${known} · ${t('profile.following')}` : known}
      label={t('context.viewProfile', { name })}
      onOpen={() => void openProfile(shell, userId, person)}
    >
      {children}
    </PersonRow>
  );
}
