import { timeFromNow } from './content/timeFromNow.ts';
import { type DemoPerson, demoPeople } from './mockMembers.ts';

export interface DemoCommunity {
  id: string;
  kind: 'text' | 'radio' | 'podcast';
  ownerId: string;
  currentUserMembershipUserId: string;
  name: string;
  icon: string;
  accentColor: string;
  description: string;
  visibility: 'public' | 'private';
  publicReadEnabled: boolean;
  defaultNotificationLevel: 'all' | 'mentions';
  rulesEnabled: boolean;
  rulesVersion: string;
  discoveryListed: boolean;
  discoveryJoinPolicy: 'open';
  publicSlug: string;
  roles: DemoRole[];
  members: (DemoPerson & { id: string; avatarSeed: string; roleId: string; roleIds: string[] })[];
  categories: { id: string; name: string; position: number; channels: DemoChannel[] }[];
  messages: DemoMessage[];
}

interface DemoRole {
  id: string;
  name: string;
  color: string;
  level: number;
  capabilities: string[];
}

interface DemoChannel {
  id: string;
  categoryId: string;
  name: string;
  type: 'text' | 'voice';
  topic: string;
  isPrivate: boolean;
  publicReadEnabled: boolean;
  position: number;
}

interface DemoMessage {
  id: string;
  clientMessageId: null;
  sequence: number;
  channelId: string;
  authorId: string;
  body: string;
  createdAt: string;
  editedAt: string | null;
  attachments: { id: string; type: string; width: number; height: number }[];
  reactions: { emoji: string; count: number; reactedByCurrentUser: boolean }[];
  localStatus: 'sent';
}

type Said = readonly [channel: string, author: DemoPerson, minutesAgo: number, body: string];

interface Outline extends Pick<DemoCommunity, 'id' | 'kind' | 'name' | 'icon' | 'accentColor' | 'description'> {
  /** The first one owns it. */
  people: readonly DemoPerson[];
  /** What members may do besides what everybody may. */
  capabilities: { owner: string[]; member: string[] };
  channels: readonly (readonly [name: string, type: DemoChannel['type'], topic: string])[];
  said?: readonly Said[];
}

const { me, ines, tom, selin, joost } = demoPeople;

const outlines: readonly Outline[] = [
  {
    id: 'demo-rooftop',
    kind: 'text',
    name: 'Rooftop Gardeners',
    icon: 'RG',
    accentColor: '#3f7d4e',
    description: 'Tomatoes, balcony herbs and everything that survives the wind up there.',
    people: [me, ines, tom, joost],
    capabilities: {
      owner: ['manageCommunity', 'manageChannels', 'manageRoles', 'manageMembers', 'moderateMessages', 'createInvites'],
      member: ['viewChannel', 'sendMessages', 'uploadAttachments', 'addReactions', 'joinVoice', 'speakInVoice'],
    },
    channels: [
      ['general', 'text', 'What grows, what fell over'],
      ['seed-swap', 'text', 'Offer two, ask for one'],
      ['potting-shed', 'voice', ''],
    ],
    said: [
      ['general', ines, 190, 'The beans have reached the washing line. I consider this a land claim.'],
      ['general', tom, 182, 'Mine reached the neighbour. We are in talks.'],
      ['general', me, 175, 'Send me photos of the border before it moves again.'],
      ['general', joost, 64, 'Frost tonight, two degrees at six. Bring the basil in!'],
      ['seed-swap', tom, 45, 'I have far too many sunflower seeds. @robin.vale, you said the east wall was empty?'],
    ],
  },
  {
    id: 'demo-harbour-radio',
    kind: 'radio',
    name: 'Harbour Radio',
    icon: 'HR',
    accentColor: '#1f6f8b',
    description: 'Slow mornings, loud Fridays, and the shipping forecast read with feeling.',
    people: [selin, me, tom],
    capabilities: {
      owner: ['manageCommunity', 'hostRadio', 'manageRadioCommunity', 'manageRadioSchedule', 'manageRadioPrograms'],
      member: ['viewRadioContent', 'listenRadio'],
    },
    channels: [['radio', 'text', '']],
  },
  {
    id: 'demo-long-way-round',
    kind: 'podcast',
    name: 'The Long Way Round',
    icon: 'LW',
    accentColor: '#a4572b',
    description: 'One journey an episode, always by the slower road.',
    people: [me, joost, ines],
    capabilities: {
      owner: [
        'manageCommunity',
        'createPodcastDrafts',
        'publishPodcasts',
        'editPodcastMetadata',
        'managePodcastSeries',
      ],
      member: ['viewPodcastContent', 'listenPodcasts', 'commentOnPodcasts', 'reactToPodcasts'],
    },
    channels: [['episodes', 'text', '']],
  },
];

export const mockCommunities: readonly DemoCommunity[] = outlines.map(buildCommunity);

function buildCommunity({ people, capabilities, channels, said = [], ...community }: Outline): DemoCommunity {
  const { id, name } = community;
  const [owner = me] = people;
  const ownerRole = `${id}-owner-role`;
  const memberRole = `${id}-member-role`;
  const categoryId = `${id}-channels`;
  const roleOf = (person: DemoPerson) => (person === owner ? ownerRole : memberRole);
  return {
    ...community,
    ownerId: owner.userId,
    currentUserMembershipUserId: me.userId,
    visibility: 'public',
    publicReadEnabled: true,
    defaultNotificationLevel: 'mentions',
    rulesEnabled: false,
    rulesVersion: '1',
    discoveryListed: true,
    discoveryJoinPolicy: 'open',
    publicSlug: name.toLowerCase().replaceAll(' ', '-'),
    roles: [
      {
        id: ownerRole,
        name: 'Owner',
        color: 'var(--zuvan-teal)',
        level: 100,
        capabilities: [...capabilities.member, ...capabilities.owner],
      },
      { id: memberRole, name: 'Member', color: 'var(--text-muted)', level: 10, capabilities: capabilities.member },
    ],
    members: people.map(person => ({
      ...person,
      id: `${id}-${person.userId}`,
      avatarSeed: person.username,
      roleId: roleOf(person),
      roleIds: [roleOf(person)],
    })),
    categories: [
      {
        id: categoryId,
        name: 'Channels',
        position: 0,
        channels: channels.map(([channel, type, topic], position) => ({
          id: `${id}-${channel}`,
          categoryId,
          name: channel,
          type,
          topic,
          isPrivate: false,
          publicReadEnabled: true,
          position,
        })),
      },
    ],
    messages: said.map(([channel, author, minutesAgo, body], index) => ({
      id: `${id}-message-${index + 1}`,
      clientMessageId: null,
      sequence: index + 1,
      channelId: `${id}-${channel}`,
      authorId: author.userId,
      body,
      createdAt: timeFromNow(-minutesAgo),
      editedAt: null,
      attachments: [],
      reactions: [],
      localStatus: 'sent',
    })),
  };
}
