import { HostList } from '../../frame/HostList.tsx';
import { isCreator, type Podcast } from '../parts/podcast.ts';

export const HostsSection = ({ podcast: { community } }: { podcast: Podcast }) => (
  <HostList community={community} isHost={isCreator} />
);
