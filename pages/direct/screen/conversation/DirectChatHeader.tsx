import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { useNames } from '#people/media/useNames.ts';
import { useVerified } from '#people/media/useVerified.ts';
import { openProfile } from '#people/opening/openProfile.ts';
import { useRelation } from '#people/relations/relation.ts';
import { useShell } from '#shell/kernel/ShellProvider.tsx';
import { MemberAvatar } from '#ui/people/MemberAvatar.tsx';
import { Presence } from '#ui/people/Presence.tsx';
import { VerifiedBadge } from '#ui/people/VerifiedBadge.tsx';
import { callPerson } from '#voice/calls/callPerson.ts';
import { DmCallHeaderControls } from '#voice/calls/DmCallHeaderControls.tsx';
import type { DirectConversation } from '../../records/directConversation.ts';
import { conversationMenu } from '../conversationMenu.ts';
import { participantOf } from '../participant.ts';
import { presenceStatusLabel } from '../presenceStatusLabel.ts';
import { TalkHeader, type TalkHeaderProps } from './TalkHeader.tsx';

export function DirectChatHeader({ conversation, ...rest }: TalkHeaderProps & { conversation: DirectConversation }) {
  const { t } = useTranslation('messaging');
  const shell = useShell();
  const person = participantOf(conversation);
  const { displayName: name, username: handle } = useNames(person.userId, person);
  const verified = useVerified(person.userId);
  const status = presenceStatusLabel(t, person.status);
  const { isBlocked } = useRelation(person.userId);
  const mayCall =
    !isBlocked && conversation.acceptanceState === 'accepted' && conversation.peerAcceptanceState === 'accepted';
  return (
    <TalkHeader
      {...rest}
      title={
        <button
          type="button"
          aria-label={t('header.openProfile', { name })}
          onClick={() => void openProfile(shell, person.userId)}
        >
          <MemberAvatar member={person} size={34} imageAlt="">
            {!isBlocked && <Presence status={person.status} />}
          </MemberAvatar>
          <span className="direct-header-name">{name}</span>
          {verified && <VerifiedBadge {...verified} />}
        </button>
      }
      // Nothing is told of somebody who is blocked.
      subtitle={isBlocked ? `@${handle}` : t('redesign.presenceHandle', { status, handle })}
      calls={
        mayCall && (
          <DmCallHeaderControls
            talkId={conversation.id}
            name={name}
            onCall={type => shell.use(callPerson)(conversation.id, person.userId, type)}
          />
        )
      }
      menu={conversationMenu(shell, conversation)}
    />
  );
}
