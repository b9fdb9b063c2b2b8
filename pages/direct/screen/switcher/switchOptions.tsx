import type { ReactNode } from 'react';
import { nameFiles } from '#chat/text/nameFiles.ts';
import type { WorkspaceMember } from '#core/people/workspaceMember.ts';
import { dateTimeService } from '#core/settings/dateTimeService.ts';
import type { Translator } from '#i18n/locales/messages.ts';
import type { FriendRecord } from '#people/relations/friendState.ts';
import type { PlaceOf } from '#shell/navigation/places.ts';
import { MemberAvatar } from '#ui/people/MemberAvatar.tsx';
import { Presence } from '#ui/people/Presence.tsx';
import { GroupAvatarStack } from '../../groups/GroupAvatarStack.tsx';
import { nameLastMessage } from '../../groups/nameLastMessage.ts';
import { participantOf } from '../participant.ts';
import type { Chat } from './quickSwitchResults.ts';

/** A chat that the person may go to, or begin. */
export interface SwitchOption {
  readonly id: string;
  readonly face: ReactNode;
  readonly name: string;
  readonly detail: string;
  readonly unreadCount: number;
  /** What choosing it does, where that isn't going to a chat. */
  readonly verb?: string;
  readonly place: Omit<PlaceOf<'directMessages'>, 'view'>;
}

const faceSize = 26;

const drawFace = (person: Pick<WorkspaceMember, 'userId' | 'displayName' | 'status'>) => (
  <MemberAvatar member={person} size={faceSize} imageAlt="">
    {person.status === 'online' && <Presence status="online" />}
  </MemberAvatar>
);

export function offerChat(chat: Chat, t: Translator<'messaging'>): SwitchOption {
  if ('group' in chat) {
    const { id, name, photoPath, memberPreview, lastMessage, unreadCount = 0 } = chat.group;
    const face = <GroupAvatarStack name={name} photoPath={photoPath} people={memberPreview} size={faceSize} />;
    const detail = lastMessage ? nameLastMessage(t, lastMessage) : '';
    return { id, face, name, detail, unreadCount, place: { groupId: id } };
  }
  const {
    id,
    participantName: name,
    participantUsername,
    lastMessagePreview,
    updatedAt,
    unreadCount,
  } = chat.conversation;
  const face = drawFace(participantOf(chat.conversation));
  const latest = lastMessagePreview
    ? t('quickSwitch.said', { text: nameFiles(t, lastMessagePreview) })
    : dateTimeService.formatListTime(updatedAt);
  const detail = `@${participantUsername} · ${latest}`;
  return { id, face, name, detail, unreadCount, place: { conversationId: id } };
}

export const offerFriend = (friend: FriendRecord, t: Translator<'messaging'>): SwitchOption => ({
  id: friend.userId,
  face: drawFace(friend),
  name: friend.displayName,
  detail: `@${friend.username} · ${t('quickSwitch.friend')}`,
  unreadCount: 0,
  verb: t('quickSwitch.message'),
  place: { userId: friend.userId },
});
