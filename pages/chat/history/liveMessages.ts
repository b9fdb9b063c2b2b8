import type { CommunityStore } from '#communities/joined/communityStore.ts';
import { createFrameQueue } from '#core/realtime/frameQueue.ts';
import type { LiveMessageListener } from '../live/communityMessageNews.ts';
import type { ChannelMessage } from '../messages/channelMessage.ts';
import type { ChannelLoader } from './channelLoader.ts';
import type { ChannelPlace, OpenedChannels } from './channelMessages.ts';
import { isSameChannelMessage } from './messageRules.ts';
import { isSentHere, toWorkspaceMessage, type WorkspaceMessage } from './workspaceMessage.ts';

interface LiveMessageNeeds {
  communities: Pick<CommunityStore, 'seekMembers'>;
  messages: OpenedChannels;
  channelLoader: Pick<
    ChannelLoader,
    'listOpenChannels' | 'catchUp' | 'fallBehind' | 'loadFiles' | 'loadExtras' | 'limitLength'
  >;
}

type News =
  | { readonly what: 'new' | 'changed'; readonly message: ChannelMessage }
  | { readonly what: 'removed'; readonly id: string }
  /** It carries a poll now, if it is a message of this community. */
  | { readonly what: 'polled'; readonly id: string }
  | { readonly what: 'answered'; readonly id: string; readonly channelId: string };

/** Whoever has a thread open has read its newest reply by then. */
const extrasDelay = 1_500;

/** Brings what people write, change and remove in a community to the channels at hand. */
export function createLiveMessages(communityId: string, needs: LiveMessageNeeds) {
  const { communities, messages, channelLoader } = needs;
  const queue = createFrameQueue(take);
  const timers = new Set<ReturnType<typeof setTimeout>>();
  const openChannels = () => channelLoader.listOpenChannels().filter(place => place.communityId === communityId);
  const isOpen = (channelId: string) => openChannels().some(open => open.channelId === channelId);
  /** What hangs on messages is asked for only where people look. */
  const passOver = (channelId: string) => channelLoader.fallBehind(place => place.channelId === channelId);
  const fallBehind = () =>
    channelLoader.fallBehind(place => place.communityId === communityId && !isOpen(place.channelId));

  function take(news: readonly News[]): void {
    messages.batch(() => news.forEach(apply));
    const arrived = news.flatMap(item => (item.what === 'new' ? [item.message] : []));
    for (const [channelId, found] of Map.groupBy(arrived, message => message.channelId)) {
      const place = { communityId, channelId };
      channelLoader.limitLength(place);
      if (!isOpen(channelId)) {
        passOver(channelId);
        continue;
      }
      // What this page has sent it knows, but for the addresses of files.
      const own = messages.of(channelId).getSnapshot().messages.filter(isSentHere);
      const idsBut = (known: readonly WorkspaceMessage[]) =>
        found.flatMap(({ id }) => (known.some(message => message.id === id) ? [] : id));
      void channelLoader.loadFiles(place, idsBut(own.filter(({ attachments }) => !attachments?.length)));
      loadExtrasLater(place, idsBut(own));
    }
    for (const { id } of news.filter(item => item.what === 'polled')) {
      const place = messages.locate(communityId, id);
      if (place && isOpen(place.channelId)) void channelLoader.loadExtras(place, [id]);
      else if (place) passOver(place.channelId);
    }
    const answered = news.filter(item => item.what === 'answered');
    for (const { channelId } of answered) if (!isOpen(channelId)) passOver(channelId);
    for (const place of openChannels()) {
      const ids = answered.filter(({ channelId }) => channelId === place.channelId).map(({ id }) => id);
      loadExtrasLater(place, ids);
    }
    const authors = arrived.filter(message => !message.webhookId).map(message => message.authorId);
    communities.seekMembers(communityId, authors);
  }

  function loadExtrasLater(place: ChannelPlace, ids: readonly string[]): void {
    if (!ids.length) return;
    const timer = setTimeout(() => {
      timers.delete(timer);
      void channelLoader.loadExtras(place, ids);
    }, extrasDelay);
    timers.add(timer);
  }

  function apply(news: News): void {
    if (news.what === 'answered' || news.what === 'polled') return;
    if (news.what === 'removed') {
      const place = messages.locate(communityId, news.id);
      if (place) messages.removeLocalMessage(place);
      return;
    }
    const incoming = toWorkspaceMessage(news.message);
    if (news.what === 'changed') {
      messages.updateLocalMessage({ ...incoming, communityId }, incoming);
      return;
    }
    const { messages: shown, hasNewer, status } = messages.of(incoming.channelId).getSnapshot();
    // A channel that was never read has no place for it, and one that shows the past none before the gap is closed.
    const hasPlace = status !== 'idle' && !hasNewer;
    if (hasPlace || shown.some(message => isSameChannelMessage(message, incoming))) {
      messages.upsertLocalMessage({ ...incoming, communityId });
    }
  }

  const listener: Omit<LiveMessageListener, 'onHearing'> = {
    onInsert: message => queue.add({ what: 'new', message }),
    onUpdate: message => queue.add({ what: 'changed', message }),
    onDelete: id => queue.add({ what: 'removed', id }),
    onThreadChange: message => queue.add({ what: 'answered', ...message }),
    onPoll: messageId => queue.add({ what: 'polled', id: messageId }),
    onResync(wasAway) {
      fallBehind();
      for (const place of openChannels()) void channelLoader.catchUp(place, wasAway);
    },
    getReactionMessageIds: () =>
      openChannels().flatMap(({ channelId }) =>
        messages
          .of(channelId)
          .getSnapshot()
          .messages.flatMap(({ id, localStatus }) => (localStatus === 'sent' ? [id] : [])),
      ),
    onHiddenReaction(messageId) {
      const place = messages.locate(communityId, messageId);
      if (place) passOver(place.channelId);
    },
    onReactions: (ids, summaries) => messages.replaceLocalReactionSummaries(communityId, ids, summaries),
  };
  return {
    listener,
    stop(): void {
      queue.stop();
      channelLoader.fallBehind(place => place.communityId === communityId);
      for (const timer of timers) clearTimeout(timer);
    },
  };
}
