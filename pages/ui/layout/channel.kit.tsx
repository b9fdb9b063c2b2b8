/*
 * Draws a whole channel view from fixed sample data for the kit: a rail of communities beside a
 * sheet with the channel list, the conversation and the member list. The rail and the channel list
 * are elements built once when the module loads, while messages and members are plain data that
 * two draw functions turn into rows inside virtual lists. Both look people up in the shared
 * samples by key and get badges from one helper. Nothing here holds state: what is current, unread
 * or counted is written out by hand.
 */
import type { ReactNode } from 'react';
import { IconButton } from '#ui/controls/IconButton.tsx';
import { Tag } from '#ui/controls/Tag.tsx';
import { SearchInput } from '#ui/fields/SearchInput.tsx';
import type { KitSection } from '#ui/kit/kitSection.ts';
import { people, places } from '#ui/kit/samples.ts';
import { ListHeading } from '#ui/lists/ListHeading.tsx';
import { ListRow } from '#ui/lists/ListRow.tsx';
import { VirtualList } from '#ui/lists/VirtualList.tsx';
import { MemberAvatar } from '#ui/people/MemberAvatar.tsx';
import { PlaceMark } from '#ui/people/PlaceMark.tsx';
import { Presence } from '#ui/people/Presence.tsx';
import { VerifiedBadge, type VerifiedKind } from '#ui/people/VerifiedBadge.tsx';
import { PageHeader } from './PageHeader.tsx';
import { PathGroup } from './PathGroup.tsx';
import { PathItem, PathTile } from './PathItem.tsx';
import { PathNav } from './PathNav.tsx';
import { ScrollArea } from './ScrollArea.tsx';
import { Aside, Page, Panel, Sheet } from './Sheet.tsx';
import './channel.kit.css';

const nothing = () => {};
/**
 * One element serves all three channel groups, which works because a React element is only a
 * description and may be rendered in several places.
 */
const plus = <IconButton icon="plus" label="Create channel" size="s" />;
/**
 * Partial, because most people have no badge: a lookup may come back undefined, and `badgeOf`
 * relies on that.
 */
const badges: Partial<Record<keyof typeof people, [VerifiedKind, string]>> = {
  deniz: ['staff', 'Corvela staff'],
  anya: ['user', 'Verified user'],
  owl: ['bot', 'Verified bot'],
};
/**
 * For `owl` this gives a badge of kind `bot` labelled "Verified bot"; for somebody without an
 * entry it gives undefined, which React renders as nothing.
 */
const badgeOf = (who: keyof typeof people) =>
  badges[who] && <VerifiedBadge kind={badges[who][0]} label={badges[who][1]} />;

/**
 * The marks are set by comparing objects, not ids, so they hold only while the compared values are
 * the very objects in `places`; a copy would match none.
 */
const rail = (
  <PathNav label="Communities" next="panel" className="ui-kit-channel-rail">
    {Object.values(places).map(community => (
      <PathTile
        key={community.id}
        label={community.name}
        current={community === places.aurora}
        unread={community === places.pixel || community === places.camp}
      >
        <PlaceMark community={community} />
      </PathTile>
    ))}
  </PathNav>
);

/**
 * The title repeats the community that the rail marks as current, and the current item repeats the
 * label and title of the page. Change one and the others have to follow.
 */
const channels = (
  <Panel label="Aurora Makers">
    <ListRow
      className="ui-kit-channel-head"
      start={<PlaceMark community={places.aurora} />}
      title="Aurora Makers"
      mark={<VerifiedBadge kind="community" label="Official community" />}
      detail="1,284 members"
      end={<IconButton icon="more" label="Community options" />}
    />
    <div className="ui-kit-channel-search">
      <SearchInput aria-label="Find a channel" placeholder="Find a channel" value="" onChange={nothing} />
    </div>
    <PathNav label="Channels" next="page">
      <ScrollArea overlay>
        <div className="ui-kit-channel-first">
          <PathItem icon="home">Overview</PathItem>
        </div>
        <PathGroup title="Welcome" onToggle={nothing} action={plus}>
          <PathItem icon="megaphone" unread>
            announcements
          </PathItem>
          <PathItem icon="hash">introductions</PathItem>
        </PathGroup>
        <PathGroup title="Workshop" onToggle={nothing} action={plus}>
          <PathItem icon="hash" current>
            build-log
          </PathItem>
          <PathItem icon="hash" count={2}>
            design-reviews
          </PathItem>
          <PathItem icon="hash" end={<small>Draft</small>}>
            materials
          </PathItem>
          <PathItem icon="forum">questions</PathItem>
          <PathItem icon="hash">tools-and-parts</PathItem>
        </PathGroup>
        <PathGroup title="Voice" onToggle={nothing} action={plus}>
          <PathItem icon="voice">Bench</PathItem>
          <PathItem icon="voice">Quiet corner</PathItem>
        </PathGroup>
      </ScrollArea>
    </PathNav>
  </Panel>
);

interface Message {
  id: string;
  /**
   * Key for the avatar, the display name and the badge alike.
   */
  by: keyof typeof people;
  time: string;
  role?: string;
  /**
   * Leave it out rather than set it to false: React drops an undefined data attribute but writes
   * false as the text "false", which a style that asks only for the attribute would still match.
   */
  callsYou?: boolean;
  text: ReactNode;
}
/**
 * Oldest first, since the list is drawn in this order and sticks to its end, where the newest
 * belongs.
 */
const messages: Message[] = [
  { id: '1', by: 'sofia', time: '08:47', text: 'Morning! The laser cutter is free until eleven if anybody wants it.' },
  {
    id: '2',
    by: 'jonas',
    time: '09:12',
    role: 'Moderator',
    text: 'The hinge holds. Two coats of oil, and the lid no longer creaks.',
  },
  { id: '3', by: 'mira', time: '09:26', text: 'That is lovely. Which oil did you use? Mine stays sticky for days.' },
  {
    id: '4',
    by: 'deniz',
    time: '09:31',
    role: 'Owner',
    callsYou: true,
    text: '@elif you tried three of them last month, didn’t you? Could you show Mira your notes from the #materials test?',
  },
  {
    id: '5',
    by: 'elif',
    time: '09:33',
    text: 'Yes! Tung oil, thinned by half for the first coat. It is dry after one night. Photos follow.',
  },
];
const drawMessage = ({ by, time, role, callsYou, text }: Message) => (
  <article className="ui-kit-message" data-calls-you={callsYou}>
    <MemberAvatar member={people[by]} size={42} imageAlt="" />
    <div>
      <header>
        <strong>
          {people[by].displayName} {badgeOf(by)}
        </strong>
        {role && <b>{role}</b>}
        <time>{time}</time>
      </header>
      <p>{text}</p>
    </div>
  </article>
);

/**
 * Headings and people share one flat list. Only headings may have a `title`, as its presence is
 * what tells the two apart when drawn.
 */
type Entry =
  | { id: string; title: string; count: string }
  | { id: string; who: keyof typeof people; status: 'online' | 'idle' | 'dnd' | 'offline'; text: string };
/**
 * The title doubles as the id, so two groups can't share a title without sharing an id.
 */
const group = (title: string, count: string): Entry => ({ id: title, title, count });
/**
 * The person's key doubles as the id, so somebody listed under two groups would give two entries
 * with the same id.
 */
const member = (who: keyof typeof people, text: string, status: 'online' | 'idle' | 'dnd' | 'offline' = 'online') => ({
  id: who,
  who,
  text,
  status,
});
/**
 * The counts are text and don't come from the rows: "Members" says 214 above seven people.
 * Together they do add up to the 1,284 in the channel list: 1 + 2 + 214 + 1,067.
 */
const entries: Entry[] = [
  group('Owners', '1'),
  member('deniz', 'In the workshop'),
  group('Moderators', '2'),
  member('anya', 'Online'),
  member('jonas', 'Back at 14:00', 'idle'),
  group('Members', '214'),
  member('elif', 'Sanding, do not hurry me'),
  member('emre', 'Listening in Bench'),
  member('mira', 'Speaking in Bench'),
  member('sofia', 'Idle', 'idle'),
  member('leyla', 'Do not disturb', 'dnd'),
  member('tomas', 'Listening in Bench'),
  member('owl', 'Watching builds'),
  group('Offline', '1,067'),
  member('noor', 'Offline', 'offline'),
  member('hugo', 'Offline', 'offline'),
  member('ines', 'Offline', 'offline'),
  member('kasia', 'Offline', 'offline'),
];
/**
 * Draws either kind of entry. The `in` check also narrows the type, so `who` and `status` can be
 * read only in the second branch. Somebody offline is marked twice, by the presence on the avatar
 * and by `absent` on the row.
 */
const drawEntry = (entry: Entry) =>
  'title' in entry ? (
    <ListHeading title={entry.title} count={entry.count} open onToggle={nothing} />
  ) : (
    <ListRow
      start={
        <MemberAvatar member={people[entry.who]} size={34} imageAlt="">
          <Presence status={entry.status} />
        </MemberAvatar>
      }
      title={people[entry.who].displayName}
      mark={
        <>
          {badgeOf(entry.who)}
          {entry.who === 'owl' && <Tag tone="info">Bot</Tag>}
        </>
      }
      detail={entry.text}
      absent={entry.status === 'offline'}
      onClick={nothing}
    />
  );

/**
 * The header stands outside the scroll area, so it stays put while the messages move. The aside
 * gets no `onClose`, so `useAsideLayer` adds no layer for it, and neither Escape nor a press
 * beside it does anything here, even in a narrow window.
 */
const Channel = () => (
  <div className="ui-kit-channel">
    {rail}
    <Sheet>
      {channels}
      <Page label="build-log">
        <PageHeader
          icon="hash"
          title="build-log"
          subtitle="What you are making, one photo at a time"
          actions={
            <>
              <IconButton icon="users" label="Hide members" pressed />
              <IconButton icon="search" label="Search this channel" />
              <IconButton icon="more" label="Channel options" />
            </>
          }
        />
        <ScrollArea>
          <VirtualList items={messages} estimate={62} label="Messages" stickToEnd>
            {drawMessage}
          </VirtualList>
        </ScrollArea>
      </Page>
      <Aside label="Members">
        <div className="ui-kit-channel-search">
          <SearchInput aria-label="Search members" placeholder="Search members" value="" onChange={nothing} />
        </div>
        <ScrollArea>
          <VirtualList items={entries} estimate={44} label="Members" className="ui-kit-channel-members">
            {drawEntry}
          </VirtualList>
        </ScrollArea>
      </Aside>
    </Sheet>
  </div>
);

export const section: KitSection = { title: 'A channel', order: 300, wide: true, Sample: Channel };
