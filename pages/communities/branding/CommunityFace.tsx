import type { ReactNode } from 'react';
import { ListRow } from '#ui/lists/ListRow.tsx';
import { CommunityCover, CommunityMark, type Pictured } from './CommunityArt.tsx';
import './CommunityFace.css';

interface CommunityFaceProps {
  community: Pictured;
  /** Follows the name, on its last line. */
  mark?: ReactNode;
  detail: ReactNode;
  end?: ReactNode;
}

/** Heads a column that belongs to a community. */
export const CommunityFace = ({ community, mark, detail, end }: CommunityFaceProps) => (
  <>
    <CommunityCover community={community} fade />
    <ListRow
      className="communities-face"
      start={<CommunityMark community={community} size={44} />}
      title={
        <span title={community.name}>
          {community.name} {mark}
        </span>
      }
      detail={detail}
      end={end}
    />
  </>
);
