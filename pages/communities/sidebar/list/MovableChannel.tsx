import { type ComponentProps, type FocusEvent, type ReactNode, useState } from 'react';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { MoveButtons } from '../../structure/MoveButtons.tsx';

/** Its buttons come with the pointer or the focus: hundreds of them would slow a long list down. */
export function MovableChannel({ children, ...move }: ComponentProps<typeof MoveButtons> & { children: ReactNode }) {
  const { t } = useTranslation('community');
  const [isNear, setNear] = useState(false);
  /** Otherwise Tab would stop at the buttons of every channel that somebody has passed by arrow keys. */
  function leave({ currentTarget, relatedTarget }: FocusEvent) {
    // While the channel is moved the focus goes nowhere else.
    if (relatedTarget && !currentTarget.contains(relatedTarget) && !currentTarget.matches(':hover')) setNear(false);
  }
  return (
    // biome-ignore lint/a11y/noStaticElementInteractions: it only notices that somebody comes near
    <div
      className="communities-movable"
      onPointerEnter={() => setNear(true)}
      onFocus={() => setNear(true)}
      onBlur={leave}
    >
      {children}
      {isNear && (
        <fieldset aria-label={t('channel.reorder', { name: move.name })}>
          <MoveButtons {...move} />
        </fieldset>
      )}
    </div>
  );
}
