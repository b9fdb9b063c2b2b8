import { Initials } from './avatar/Initials.tsx';
import { Picture } from './avatar/Picture.tsx';
import { tintOf } from './tint.ts';
import './PlaceMark.css';

interface PlaceMarkProps {
  community: { id: string; name: string; avatarUrl?: string | null | undefined };
  size?: number | undefined;
}

/** The mark of a community: a picture or its initials. It stands beside the name, so it says nothing aloud. */
export function PlaceMark({ community, size = 36 }: PlaceMarkProps) {
  return (
    <span
      className="ui-place-mark"
      style={{ '--size': `${size}px` }}
      data-tint={tintOf(community.id)}
      aria-hidden="true"
    >
      <Picture key={community.id} sources={[community.avatarUrl]} size={size}>
        <Initials name={community.name} />
      </Picture>
    </span>
  );
}
