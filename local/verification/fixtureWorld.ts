import type { SocialFixture } from '../../desktop/verification/probes/walkSteps.ts';
import { seed } from '../backend/core/module.ts';
import { organization_members } from '../backend/modules/business/teams.ts';
import { messages } from '../backend/modules/chat/messages.ts';
import { read_states } from '../backend/modules/chat/unread.ts';
import { channels } from '../backend/modules/communities/communities.ts';
import { admit } from '../backend/modules/communities/founding.ts';
import { direct_conversation_participants, direct_messages } from '../backend/modules/direct/conversations.ts';
import { openConversation } from '../backend/modules/direct/inbox.ts';
import { profiles } from '../backend/modules/people/profiles.ts';
import { small, smallPeople } from '../backend/world/smallWorld.ts';
import { steadyId } from '../backend/world/steadyId.ts';

const saidDirectly = ['The kettle is mended', 'Can you fetch it today?', 'I am here until six'] as const;
const saidToAll = ['The benches have come', 'Who helps to carry them?', 'They are heavier than they look'] as const;

export type Fixture = ReturnType<typeof createFixture>;

/**
 * Somebody who has read the first of three messages in a conversation and in a channel. Runs read and answer them, so each
 * attempt needs its own.
 */
export function createFixture(attempt: number) {
  const idOf = (words: string) => steadyId(`verification ${words} ${attempt}`);
  const three = (words: string) => [idOf(`${words} 1`), idOf(`${words} 2`), idOf(`${words} 3`)] as const;
  /** An installed build signs in by itself only with addresses like this. */
  const email = `pr17-walker-${attempt}@test.corvela.example`;
  const walker = { id: idOf('walker'), email, password: 'walks-through-everything' };
  const laidOut = {
    conversationId: idOf('conversation'),
    communityId: small.community,
    channelId: idOf('channel'),
    dmIds: three('direct message'),
    channelIds: three('message'),
    dmLast: saidDirectly[2],
    communityName: 'Small world',
    channelName: `workshop-${attempt}`,
    peerBody: 'The first bench stands',
    replyBody: 'I bring the second',
  } satisfies SocialFixture;

  const world = seed(({ db, auth }) => {
    const { id: user_id, password } = walker;
    const { ada } = smallPeople;
    const data = { username: `walker${attempt}`, display_name: 'Walker' };
    auth.create({ id: user_id, email, password, data });
    db(profiles).update({ id: user_id }, { onboarding_completed: true });
    admit(db, small.community, user_id);
    db(organization_members).insert({ organization_id: small.business, user_id, role: 'content_manager' });
    const minutesAgo = (minutes: number) => new Date(Date.now() - minutes * 60_000).toISOString();
    const conversation_id = openConversation(db, user_id, ada.id, laidOut.conversationId);
    const { channelId: channel_id, channelName: name } = laidOut;
    db(channels).insert({ id: channel_id, community_id: small.community, name, position: 2 + attempt });
    for (const index of [0, 1, 2] as const) {
      const said = { author_id: ada.id, created_at: minutesAgo(30 - index) };
      db(direct_messages).insert({ id: laidOut.dmIds[index], conversation_id, body: saidDirectly[index], ...said });
      const place = { community_id: small.community, channel_id, sequence: index + 1 };
      db(messages).insert({ id: laidOut.channelIds[index], ...place, body: saidToAll[index], ...said });
    }
    const last_read_at = minutesAgo(30);
    const hasRead = { last_read_at, last_read_message_id: laidOut.dmIds[0] };
    db(direct_conversation_participants).update({ conversation_id, user_id }, hasRead);
    const last_read_message_id = laidOut.channelIds[0];
    db(read_states).insert({ user_id, channel_id, last_read_at, last_read_message_id });
  });
  return { walker, laidOut, world };
}
