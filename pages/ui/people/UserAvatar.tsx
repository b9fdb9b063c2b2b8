import type { ReactNode, Ref } from 'react';
import { Initials } from './avatar/Initials.tsx';
import { Picture } from './avatar/Picture.tsx';
import { tintOf } from './tint.ts';
import './UserAvatar.css';

export interface UserAvatarProps {
  ref?: Ref<HTMLSpanElement> | undefined;
  displayName: string;
  /** Addresses to try in this order. When none loads, the initials show. */
  pictures?: readonly (string | null | undefined)[] | undefined;
  onPictureFail?: (() => void) | undefined;
  /** Nobody knows yet whether there is a picture: the initials wait for a moment. */
  awaited?: boolean | undefined;
  /** Tells people apart, and decides the tint behind the initials. */
  seed?: string | undefined;
  size?: number | undefined;
  /** The accessible name. Empty where the name stands beside the avatar. */
  alt?: string | undefined;
  /** For a resting pointer. */
  tooltip?: string | undefined;
  priority?: 'lazy' | 'eager' | undefined;
  speaking?: boolean | undefined;
  className?: string | undefined;
  /** What sits at its corner: a `Presence`. */
  children?: ReactNode;
}

export function UserAvatar({
  ref,
  displayName,
  pictures = [],
  onPictureFail,
  awaited,
  seed = displayName,
  size = 36,
  alt = displayName,
  tooltip,
  priority,
  speaking,
  className = '',
  children,
}: UserAvatarProps) {
  return (
    <span
      ref={ref}
      className={`ui-avatar user-avatar ${className}`}
      style={{ '--size': `${size}px` }}
      data-tint={tintOf(seed)}
      data-speaking={speaking}
      data-awaited={awaited}
      data-tooltip={tooltip}
    >
      <span className="ui-avatar-picture" role="img" aria-label={alt} aria-hidden={!alt}>
        <Picture key={seed} sources={pictures} size={size} priority={priority} onFail={onPictureFail}>
          <Initials name={displayName} />
        </Picture>
      </span>
      {children}
    </span>
  );
}
