/*
 * Connects the discovery page with the shell. It turns stores and services into plain props and
 * callbacks, so that DiscoveryView itself needn't know the shell. Membership, requests and bans
 * are read from stores and stay current; dialogs that no feature provides simply leave their
 * action out. For the search, readThings asks all sources at once and gathers what they found,
 * along with the first failure worth telling.
 */
import { useStoreValue } from '#core/state/useStoreValue.ts';
import { useShell } from '#shell/kernel/ShellProvider.tsx';
import { SlotPlace } from '#shell/kernel/SlotPlace.tsx';
import type { Shell } from '#shell/kernel/shell.ts';
import { createCommunityDialog } from '#shell/navigation/navigationServices.ts';
import type { PlaceOf } from '#shell/navigation/places.ts';
import { communityStore } from '../joined/communityStore.ts';
import { requestAccess } from '../membership/membershipActions.ts';
import { ownBans } from '../membership/ownBans.ts';
import { joinCommunityDialog, reportDialog } from '../menus/menuServices.ts';
import { openCommunity } from '../opening/openCommunity.ts';
import { visitCommunity } from '../opening/visitCommunity.ts';
import { ownJoinRequests } from '../requests/ownJoinRequests.ts';
import { getCommunityAccess } from '../rules/communityPermissions.ts';
import { DiscoveryView } from './DiscoveryView.tsx';
import { discoveryNews, discoveryShelves } from './discoveryNews.ts';
import { type DiscoverySource, discoverySources } from './discoverySources.ts';
import { findPeople } from './findPeople.tsx';
import { PublicEvents } from './PublicEvents.tsx';
import { readPublicEvents } from './readPublicEvents.tsx';
import type { ReadThings } from './view/SearchResults.tsx';

/**
 * Public events are always searched. Other sources come from features through the discoverySources
 * slot.
 */
const events: DiscoverySource = { group: 'events', read: readPublicEvents };

async function readThings(shell: Shell, signal: AbortSignal): Promise<ReadThings> {
  const sources = [...shell.features.entriesOf(discoverySources), events];
  // All sources read side by side and share one signal. A source has to answer with a failure and
  // not throw, as one rejection would lose the answers of all the others.
  const answers = await Promise.all(
    sources.map(async ({ group, read }) => [group, await read(shell, signal)] as const),
  );
  // Failures don't hide what was found: if events answer and another source fails with NETWORK,
  // the result holds the events and that error. A source that failed has no entry in things at
  // all.
  const failures = answers.flatMap(([, answer]) => (answer.ok ? [] : answer.error));
  return {
    things: Object.fromEntries(answers.flatMap(([group, answer]) => (answer.ok ? [[group, answer.data]] : []))),
    // What this backend doesn't have at all isn't missed.
    error: failures.find(({ code }) => code !== 'NOT_OFFERED'),
  };
}

/** Gives the page where people find communities what the shell holds, and lets them in. */
export function DiscoveryHost({ query = '' }: PlaceOf<'discovery'>) {
  const shell = useShell();
  const { dialogs, use, userId } = shell;
  const communities = useStoreValue(use(communityStore));
  // These three may be absent. Without creation or report the view gets undefined for that action,
  // and without the joining dialog each request goes straight to requestAccess.
  const creation = use(createCommunityDialog);
  const report = use(reportDialog);
  const joining = use(joinCommunityDialog);
  // Subscribing here is what redraws the cards after a request was sent or a ban has changed.
  const asked = useStoreValue(use(ownJoinRequests));
  const bans = useStoreValue(use(ownBans));
  // The key mounts the view anew for another person or another query from the address. Nothing one
  // person typed or found is left for the next, and initialQuery takes effect again.
  return (
    <DiscoveryView
      key={`${userId} ${query}`}
      userId={userId}
      initialQuery={query}
      isMember={id =>
        communities.some(community => community.id === id && getCommunityAccess(userId, community).isMember)
      }
      hasAsked={id => asked.includes(id)}
      isBanned={id => bans.has(id)}
      onJoin={async ({ id, name, joinPolicy }) => {
        // There people read first what they ask for, or why they can't.
        if (joining && (joinPolicy === 'request' || bans.has(id))) dialogs.open(joining, { communityId: id });
        else await requestAccess(shell, id, name);
      }}
      // The list still has them in what they have left since.
      onOpen={id => void (use(communityStore).find(id) ? openCommunity(shell, id) : visitCommunity(shell, id))}
      onVisit={id => void visitCommunity(shell, id)}
      news={<SlotPlace slot={discoveryNews} props={{}} />}
      shelves={
        <>
          <PublicEvents />
          <SlotPlace slot={discoveryShelves} props={{}} />
        </>
      }
      readThings={signal => readThings(shell, signal)}
      findPeople={text => findPeople(shell, text)}
      onCreate={creation ? () => void dialogs.open(creation, {}) : undefined}
      onReport={
        report
          ? ({ id, name }) =>
              void dialogs.open(report, {
                target: { communityId: id, targetType: 'community', targetId: id, label: name },
              })
          : undefined
      }
    />
  );
}
