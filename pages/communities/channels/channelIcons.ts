import type { IconName } from '#ui/icons/drawings.ts';
import type { ChannelType } from '../records/channelRecord.ts';

export const channelIcons: Readonly<Record<ChannelType, IconName>> = {
  text: 'hash',
  voice: 'voice',
  forum: 'forum',
  announcement: 'megaphone',
};
