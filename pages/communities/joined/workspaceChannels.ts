import type { WorkspaceChannel, WorkspaceCommunity } from '../records/workspaceCommunity.ts';

/** Radio and podcast communities don't open at a channel: one made up stands for their own navigation. */
const getShellChannelId = (community: Pick<WorkspaceCommunity, 'id' | 'kind'>): string =>
  `${community.id}-${community.kind}-shell`;

export const buildKindShellChannel = (community: WorkspaceCommunity): WorkspaceChannel => ({
  id: getShellChannelId(community),
  name: `${community.kind}-shell`,
  type: 'text',
  topic: `${community.name} uses its dedicated ${community.kind} navigation.`,
  isPrivate: false,
  publicReadEnabled: community.publicReadEnabled,
  position: 0,
});

type Sections = Pick<WorkspaceCommunity, 'categories'>;

export const listWorkspaceChannels = ({ categories }: Sections): readonly WorkspaceChannel[] =>
  categories.flatMap(category => category.channels);

export const findWorkspaceChannel = (
  community: Sections,
  channelId: string | null | undefined,
): WorkspaceChannel | undefined => listWorkspaceChannels(community).find(({ id }) => id === channelId);

/** Where a community of channels opens; others have none. */
export function getDefaultWorkspaceChannel(community: WorkspaceCommunity): WorkspaceChannel | undefined {
  if (community.kind !== 'text') return undefined;
  const channels = listWorkspaceChannels(community);
  return channels.find(channel => channel.type === 'text') ?? channels[0];
}
