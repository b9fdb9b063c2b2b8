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

/** The only accounts that an installed build signs in with by itself have addresses like this. */
export const walker = {
  id: steadyId('verification walker'),
  email: 'pr17-walker@test.corvela.example',
  password: 'walks-through-everything',
};

const three = (words: string) => {
  const idOf = (number: number) => steadyId(`verification ${words} ${number}`);
  return [idOf(1), idOf(2), idOf(3)] as const;
};
const saidDirectly = ['The kettle is mended', 'Can you fetch it today?', 'I am here until six'] as const;
const saidToAll = ['The benches have come', 'Who helps to carry them?', 'They are heavier than they look'] as const;

export const fixture = {
  conversationId: steadyId('verification conversation'),
  communityId: small.community,
  channelId: steadyId('verification channel'),
  dmIds: three('direct message'),
  channelIds: three('message'),
  dmLast: saidDirectly[2],
  communityName: 'Small world',
  channelName: 'workshop',
  peerBody: 'The first bench stands',
  replyBody: 'I bring the second',
} satisfies SocialFixture;

/** Somebody who has read the first of three messages in a conversation and in a channel. */
export const fixtureWorld = seed(({ db, auth }) => {
  const { id: user_id, email, password } = walker;
  const { ada } = smallPeople;
  auth.create({ id: user_id, email, password, data: { username: 'walker', display_name: 'Walker' } });
  db(profiles).update({ id: user_id }, { onboarding_completed: true });
  admit(db, small.community, user_id);
  db(organization_members).insert({ organization_id: small.business, user_id, role: 'content_manager' });
  const minutesAgo = (minutes: number) => new Date(Date.now() - minutes * 60_000).toISOString();
  const conversation_id = openConversation(db, user_id, ada.id, fixture.conversationId);
  db(channels).insert({ id: fixture.channelId, community_id: small.community, name: fixture.channelName, position: 3 });
  for (const index of [0, 1, 2] as const) {
    const said = { author_id: ada.id, created_at: minutesAgo(30 - index) };
    db(direct_messages).insert({ id: fixture.dmIds[index], conversation_id, body: saidDirectly[index], ...said });
    const place = { community_id: small.community, channel_id: fixture.channelId, sequence: index + 1 };
    db(messages).insert({ id: fixture.channelIds[index], ...place, body: saidToAll[index], ...said });
  }
  const last_read_at = minutesAgo(30);
  const hasRead = { last_read_at, last_read_message_id: fixture.dmIds[0] };
  db(direct_conversation_participants).update({ conversation_id, user_id }, hasRead);
  const channel = { user_id, channel_id: fixture.channelId };
  db(read_states).insert({ ...channel, last_read_at, last_read_message_id: fixture.channelIds[0] });
});
