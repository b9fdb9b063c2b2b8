import { type ComponentProps, type FocusEvent, type ReactNode, useState } from 'react';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { dragOf, useDrop } from '#ui/layout/dragging.ts';
import { PlaceButtons } from '../../structure/PlaceButtons.tsx';

interface MovableChannelProps extends ComponentProps<typeof PlaceButtons> {
  channelId: string;
  /** Another channel was dropped before or after this one. */
  onDrop(channelId: string, side: 'before' | 'after'): void;
  children: ReactNode;
}

/** Its buttons come with the pointer or the focus: hundreds of them would slow a long list down. */
export function MovableChannel({ channelId, onDrop, children, ...move }: MovableChannelProps) {
  const { t } = useTranslation('community');
  const [isNear, setNear] = useState(false);
  const drop = useDrop({ channel: onDrop });
  /** Otherwise Tab would stop at the buttons of every channel that somebody has passed by arrow keys. */
  function leave({ currentTarget, relatedTarget }: FocusEvent) {
    // While the channel is moved the focus goes nowhere else.
    if (relatedTarget && !currentTarget.contains(relatedTarget) && !currentTarget.matches(':hover')) setNear(false);
  }
  return (
    // biome-ignore lint/a11y/noStaticElementInteractions: it only notices that somebody comes near
    <div
      className="communities-movable"
      {...dragOf('channel', channelId)}
      {...drop}
      onPointerEnter={() => setNear(true)}
      onFocus={() => setNear(true)}
      onBlur={leave}
    >
      {children}
      {isNear && move.count > 1 && (
        <fieldset aria-label={t('channel.reorder', { name: move.name })}>
          <PlaceButtons {...move} />
        </fieldset>
      )}
    </div>
  );
}
