import type { CommunityKind } from '../records/communityKind.ts';
import type { WorkspaceCommunity } from '../records/workspaceCommunity.ts';

interface CommunityKindDescriptor {
  readonly kind: CommunityKind;
  readonly label: string;
  readonly capabilitySummary: readonly string[];
  readonly visitorCopy: string;
  /** Where new members arrive. */
  readonly landingLabel: string;
}

const descriptors: Record<CommunityKind, CommunityKindDescriptor> = {
  text: {
    kind: 'text',
    label: 'Text community',
    capabilitySummary: ['Channels and messages', 'Replies, reactions, and attachments'],
    visitorCopy: 'You can read allowed public channels. Join to send messages, react, reply, and upload.',
    landingLabel: 'Welcome or General',
  },
  radio: {
    kind: 'radio',
    label: 'Radio community',
    capabilitySummary: ['Live station and listening', 'Schedule, programs, and hosts'],
    visitorCopy: 'You can review public station information. Join to listen as a member and use listener interactions.',
    landingLabel: 'Live and Schedule',
  },
  podcast: {
    kind: 'podcast',
    label: 'Podcast community',
    capabilitySummary: ['Episodes and series', 'Listener reactions and comments'],
    visitorCopy: 'You can browse published public episodes. Join to react, comment, and follow library updates.',
    landingLabel: 'Episodes',
  },
};

export const getCommunityKindDescriptor = (kind: CommunityKind): CommunityKindDescriptor => descriptors[kind];

export interface CommunityLanding {
  readonly view: 'community' | 'radioCommunity' | 'podcastCommunity';
  readonly channelId?: string;
  readonly landingLabel: string;
}

const viewOfKind = { text: 'community', radio: 'radioCommunity', podcast: 'podcastCommunity' } as const;

/** Where somebody arrives who opens a community for the first time. */
export function resolveCommunityLanding({ kind, categories }: WorkspaceCommunity): CommunityLanding {
  const landing = { view: viewOfKind[kind], landingLabel: descriptors[kind].landingLabel };
  if (kind !== 'text') return landing;
  const channels = categories
    .flatMap(category => category.channels)
    .filter(({ type }) => type === 'text' || type === 'announcement');
  const called = (name: string) => channels.find(channel => channel.name.trim().toLowerCase() === name);
  const channel = called('welcome') ?? called('general') ?? channels[0];
  return channel ? { ...landing, channelId: channel.id, landingLabel: `#${channel.name}` } : landing;
}
