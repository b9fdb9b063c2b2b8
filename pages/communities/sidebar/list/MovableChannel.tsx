import { type ComponentProps, type ReactNode, useState } from 'react';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { MoveButtons } from '../../structure/MoveButtons.tsx';

/** Its buttons come with the pointer or the focus: hundreds of them would slow a long list down. */
export function MovableChannel({ children, ...move }: ComponentProps<typeof MoveButtons> & { children: ReactNode }) {
  const { t } = useTranslation('community');
  const [isNear, setNear] = useState(false);
  return (
    // biome-ignore lint/a11y/noStaticElementInteractions: it only notices that somebody comes near
    <div className="communities-movable" onPointerEnter={() => setNear(true)} onFocus={() => setNear(true)}>
      {children}
      {isNear && (
        <fieldset aria-label={t('channel.reorder', { name: move.name })}>
          <MoveButtons {...move} />
        </fieldset>
      )}
    </div>
  );
}
