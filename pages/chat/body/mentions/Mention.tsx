import { buildPublicUrl } from '#core/identifiers/publicAddress.ts';
import { openProfile } from '#people/opening/openProfile.ts';
import { useShell } from '#shell/kernel/ShellProvider.tsx';
import type { MentionIdentity } from '../../text/mentionIdentityCache.ts';
import { MentionHoverCard } from '../MentionHoverCard.tsx';
import './Mention.css';

interface MentionProps {
  /** As it was written, without the "@". */
  name: string;
  person: MentionIdentity | undefined;
  callsYou: boolean;
}

/** The name of a person leads to their profile. One that belongs to nobody is a word like any other. */
export function Mention({ name, person, callsYou }: MentionProps) {
  const shell = useShell();
  if (person?.accountState !== 'ACTIVE')
    return callsYou ? (
      <span className="chat-mention" data-you>
        @{name}
      </span>
    ) : (
      `@${name}`
    );
  const { userId, displayName } = person;
  const handle = person.handle ?? name;
  return (
    <MentionHoverCard userId={userId} handle={handle}>
      <a
        className="chat-mention"
        data-you={callsYou || undefined}
        data-mentioned-user-id={userId}
        href={buildPublicUrl({ kind: 'profile', handle })}
        onClick={event => {
          event.preventDefault();
          event.stopPropagation();
          const preview = { displayName: displayName ?? handle, username: handle };
          void openProfile(shell, userId, preview);
        }}
      >
        @{name}
      </a>
    </MentionHoverCard>
  );
}
