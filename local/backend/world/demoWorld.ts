/*
 * Fills the backend with the demo world in one long run of builder calls that write through the
 * same services object. Pictures are painted first and handed to whichever builder needs them,
 * then come the accounts, then each community with its channels and its talk, then what spreads
 * over the whole world, such as events, calls, payments and products. The steps run one after
 * another, and asynchronous ones are awaited, so a later builder can count on what an earlier one
 * stored. The marking of old notices closes the run because it looks at notices and read positions
 * that are already there.
 */
import { type Services, seed } from '../core/module.ts';
import { currentTime, type Row } from '../core/schema.ts';
import { read_states } from '../modules/chat/unread.ts';
import { direct_conversation_participants } from '../modules/direct/conversations.ts';
import { notifications } from '../modules/notifications/notifications.ts';
import { grantReward } from '../modules/people/rewards.ts';
import { agreement } from '../modules/people/termsAcceptance.ts';
import { addFriendRequests, befriendStrangers } from './build/addAcquaintances.ts';
import { addApplicants } from './build/addApplicants.ts';
import { addBroadcasts } from './build/addBroadcasts.ts';
import { addBusinesses } from './build/addBusinesses.ts';
import { addCalls, addGroupCall } from './build/addCalls.ts';
import { addCampaigns } from './build/addCampaigns.ts';
import { addChannelEmojis } from './build/addChannelEmojis.ts';
import { addChannels } from './build/addChannels.ts';
import { addClips } from './build/addClips.ts';
import { addCommunity } from './build/addCommunity.ts';
import { addCommunityEmojis } from './build/addCommunityEmojis.ts';
import { addConversation } from './build/addConversation.ts';
import { addCreators } from './build/addCreators.ts';
import { addDirectMessages } from './build/addDirectMessages.ts';
import { addEvents } from './build/addEvents.ts';
import { addGroup } from './build/addGroup.ts';
import { addInvitations } from './build/addInvitations.ts';
import { addKivoOrders } from './build/addKivoOrders.ts';
import { addMeetings } from './build/addMeetings.ts';
import { addModeration } from './build/addModeration.ts';
import { addOperators } from './build/addOperators.ts';
import { addPayments } from './build/addPayments.ts';
import { addPeople } from './build/addPeople.ts';
import { addPodcast } from './build/addPodcast.ts';
import { addProductDrafts } from './build/addProductDrafts.ts';
import { addProfiles } from './build/addProfiles.ts';
import { addReviewLanes } from './build/addReviewLanes.ts';
import { addSponsorOffers } from './build/addSponsorOffers.ts';
import { addStation } from './build/addStation.ts';
import { addStrangers } from './build/addStrangers.ts';
import { addStreamTalk } from './build/addStreamTalk.ts';
import { addSupport } from './build/addSupport.ts';
import { addSupportNotes } from './build/addSupportNotes.ts';
import { addSupportRequests } from './build/addSupportRequests.ts';
import { addProductPictures } from './build/addWorkshop.ts';
import { paintAll } from './build/paint.ts';
import { communities } from './communities.ts';
import { idOf, newcomer, password } from './people.ts';
import { readScript } from './readScript.ts';
import { steadyId } from './steadyId.ts';

/** People, places and weeks of conversation, always as if they had gone on until a few minutes ago. */
export const demoWorld = seed(async services => {
  // Both sets are painted side by side, as neither needs the other. Each comes back as a map by
  // name, which the builders below look pictures up in.
  const [emblems, photos] = await Promise.all([paintAll('emblems', 256, 256), paintAll('photos', 1200, 800)]);
  await addPeople(services);
  // The id and the email are arguments of their own for the account, so they are taken out here
  // and don't turn up a second time in its data.
  const { id, email, ...data } = newcomer;
  // The agreement is spread last, so it wins over a field of the same name in the newcomer's own
  // data.
  services.auth.create({ id, email, password, data: { ...data, ...agreement } });
  // The same 200 goes to addCreators, addSupport and addProfiles further down. Whoever changes it
  // here should look at those calls too.
  await addStrangers(services, 200);
  for (const [key, plan] of Object.entries(communities)) {
    // The exclamation marks only quiet the compiler. A plan that names an emblem or a cover nobody
    // has painted hands undefined to the builder.
    addCommunity(services, key, plan, emblems.get(plan.emblem)!, photos.get(plan.cover)!);
    addChannels(services, key, plan);
    if (plan.kind === 'podcast') addPodcast(services, key, photos);
    if (plan.kind === 'radio') addStation(services, key, photos);
    // A community with any kind at all stops here, so readScript is asked only for those without
    // one. A new kind therefore gets channels but no conversations, unless it has a line of its
    // own above.
    if (plan.kind) continue;
    for (const scene of readScript(key)) addConversation(services, key, scene, photos);
  }
  addEvents(services, photos);
  addMeetings(services);
  await addBroadcasts(services, photos);
  await addCreators(services, photos, 200);
  addSupport(services, 200);
  await addClips(services, photos);
  await addChannelEmojis(services);
  await addCommunityEmojis(services);
  addStreamTalk(services);
  for (const scene of readScript('directMessages')) addDirectMessages(services, scene, photos);
  addCalls(services);
  for (const scene of readScript('groups')) addGroup(services, scene, photos);
  addGroupCall(services);
  befriendStrangers(services, 'elif', 7);
  addFriendRequests(services);
  addProfiles(services, 200);
  addInvitations(services);
  addModeration(services);
  addPayments(services);
  addSupportNotes(services);
  addApplicants(services);
  // The period is the current month in UTC, cut from the ISO date: 2026-03-02T09:00:00.000Z
  // becomes 2026-03.
  grantReward(services.db, {
    user_id: idOf('sofia'),
    rule: 'league_place_2',
    period: new Date().toISOString().slice(0, 7),
    badge_id: steadyId('badge sofia'),
    effects: { badgeKey: 'league_place_2', plan: 'PRO', planMonths: 2 },
  });
  addBusinesses(services);
  addCampaigns(services);
  await addProductPictures(services, photos);
  addProductDrafts(services);
  addOperators(services);
  addReviewLanes(services);
  addKivoOrders(services);
  addSponsorOffers(services);
  addSupportRequests(services);
  // Has to stay behind every step that makes notices or moves a read position, otherwise those
  // notices are passed over.
  readOldNotices(services);
});

/** Whoever has read a message has seen the notice of it too. */
function readOldNotices({ db }: Services): void {
  // Finds how far the recipient has read in the place the notice is about. A channel goes first;
  // without one the resource is taken for a direct conversation. If there is neither, or no row
  // for this person, no moment comes back.
  const readUntil = ({ recipient_id: user_id, channel_id, resource_id: conversation_id }: Row<typeof notifications>) =>
    channel_id
      ? db(read_states).find({ user_id, channel_id })?.last_read_at
      : conversation_id && db(direct_conversation_participants).find({ user_id, conversation_id })?.last_read_at;
  // The two moments are compared as text, which follows time as long as both are written in the
  // same ISO form. A notice made at exactly the moment of the last reading counts as seen.
  db(notifications).update(notice => notice.created_at <= (readUntil(notice) ?? ''), { read_at: currentTime() });
}
