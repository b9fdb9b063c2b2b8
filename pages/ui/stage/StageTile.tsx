import type { MouseEvent, ReactNode } from 'react';
import { Icon } from '#ui/icons/Icon.tsx';
import { MemberAvatar } from '#ui/people/MemberAvatar.tsx';
import { tintOf } from '#ui/people/tint.ts';
import './StageTile.css';

interface StageTileProps {
  member: { userId: string; displayName: string; avatarUrl?: string | null | undefined };
  /** What is known of the person, in words: speaking, muted. It joins the name for assistive technology. */
  status: string;
  /** Stands on the plate in place of the name. */
  label?: string | undefined;
  speaking?: boolean | undefined;
  muted?: boolean | undefined;
  /** A raised hand, in words. */
  hand?: string | undefined;
  /** Its place among the raised hands. */
  handPlace?: number | undefined;
  /** Stands on the plate beside the name. */
  note?: ReactNode;
  /** Stands on the plate below the name. */
  detail?: ReactNode;
  reaction?: ReactNode;
  /** The picture of a camera or a screen, which covers the avatar as soon as there is something to see. */
  children?: ReactNode;
  onClick?: ((event: MouseEvent) => void) | undefined;
  onContextMenu?: ((event: MouseEvent) => void) | undefined;
}

/** One person in a voice room, a meeting or a stream. */
export function StageTile({
  member,
  status,
  label = member.displayName,
  speaking = false,
  muted = false,
  hand,
  handPlace,
  note,
  detail,
  reaction,
  children,
  onClick,
  onContextMenu,
}: StageTileProps) {
  const Tile = onClick ? 'button' : 'div';
  return (
    <Tile
      {...(onClick && { type: 'button' as const, onClick })}
      className="ui-stage-tile"
      data-tint={tintOf(member.userId)}
      data-speaking={speaking}
      onContextMenu={onContextMenu}
    >
      <MemberAvatar member={member} size={64} imageAlt="" />
      {children && <span className="ui-stage-tile-picture">{children}</span>}
      <span className="ui-stage-tile-plate">
        <span className="ui-stage-tile-name">
          <Icon
            name={speaking ? 'voice' : muted ? 'micOff' : 'microphone'}
            size={12}
            filled={speaking || muted}
            title={status}
          />
          <span>{label}</span>
          {note}
        </span>
        {detail}
      </span>
      {hand && (
        <span className="ui-stage-tile-hand">
          <Icon name="raisedHand" size={17} filled title={hand} />
          {handPlace}
        </span>
      )}
      {reaction && <span className="ui-stage-tile-reaction">{reaction}</span>}
    </Tile>
  );
}
