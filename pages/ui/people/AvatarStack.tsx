import { Heard } from '#ui/controls/Heard.tsx';
import { useUiTexts } from '#ui/surroundings/uiSurroundings.ts';
import { MemberAvatar } from './MemberAvatar.tsx';
import './AvatarStack.css';

interface AvatarStackProps {
  members: readonly {
    userId: string;
    displayName: string;
    avatarUrl?: string | null | undefined;
    tooltip?: string | undefined;
  }[];
  /** The others become a number. */
  max?: number | undefined;
  size?: number | undefined;
}

/** People who did something together, cut out of the surface that they lie on. */
export function AvatarStack({ members, max = 4, size = 28 }: AvatarStackProps) {
  const texts = useUiTexts();
  const shown = members.length > max ? members.slice(0, max - 1) : members;
  const others = members.length - shown.length;
  return (
    <span className="ui-avatar-stack" style={{ '--size': `${size}px` }}>
      {shown.map(member => (
        <MemberAvatar key={member.userId} member={member} size={size} tooltip={member.tooltip} />
      ))}
      {others > 0 && (
        <span className="ui-avatar-stack-others">
          <Heard instead={`+${others}`}>{texts.more(others)}</Heard>
        </span>
      )}
    </span>
  );
}
