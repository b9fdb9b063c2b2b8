import { deriveStore } from '#core/state/deriveStore.ts';
import { groupConversations } from '#direct/groups/groupConversations.ts';
import { kept } from '#shell/kernel/kept.ts';
import { isCalling } from '../groupCalls.ts';
import { isCallOf, ownCall } from '../ownCall.ts';

/** The open group, as long as others are in a call there without the person. */
export const groupCallHere = kept('groupCallHere', ({ use, navigation }) =>
  deriveStore({ conversations: use(groupConversations), own: use(ownCall), place: navigation }, found => {
    const { conversations, own, place } = found;
    if (place.view !== 'directMessages') return undefined;
    const talkId = place.groupId ?? place.conversationId;
    const group = conversations.groups?.find(({ id }) => id === talkId);
    return group && isCalling(group) && !isCallOf(own, group.id) ? group : undefined;
  }),
);
