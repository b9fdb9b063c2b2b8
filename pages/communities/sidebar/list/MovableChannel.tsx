import { type ReactNode, useState } from 'react';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { IconButton } from '#ui/controls/IconButton.tsx';
import type { WorkspaceChannel } from '../../records/workspaceCommunity.ts';
import type { Direction } from '../../structure/communityStructureService.ts';

interface MovableChannelProps {
  channel: WorkspaceChannel;
  isFirst: boolean;
  isLast: boolean;
  onMove(direction: Direction): void;
  children: ReactNode;
}

/** Its buttons come with the pointer or the focus: hundreds of them would slow a long list down. */
export function MovableChannel({ channel, isFirst, isLast, onMove, children }: MovableChannelProps) {
  const { t } = useTranslation('community');
  const [isNear, setNear] = useState(false);
  const { name } = channel;
  const moves = [
    { direction: 'up', icon: 'chevronUp', disabled: isFirst },
    { direction: 'down', icon: 'chevronDown', disabled: isLast },
  ] as const;
  return (
    // biome-ignore lint/a11y/noStaticElementInteractions: it only notices that somebody comes near
    <div className="communities-movable" onPointerEnter={() => setNear(true)} onFocus={() => setNear(true)}>
      {children}
      {isNear && (
        <fieldset aria-label={t('channel.reorder', { name })}>
          {moves.map(({ direction, icon, disabled }) => (
            <IconButton
              key={direction}
              icon={icon}
              size="s"
              disabled={disabled}
              label={t(`structure.move.${direction}`, { name })}
              onClick={() => onMove(direction)}
            />
          ))}
        </fieldset>
      )}
    </div>
  );
}
