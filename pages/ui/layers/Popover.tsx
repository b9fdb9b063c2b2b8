import { Popover as Base } from '@base-ui/react/popover';
import { type ReactNode, useRef, useState } from 'react';
import { type Anchor, toLibraryAnchor } from './anchor.ts';
import { initialFocusIn } from './initialFocus.ts';
import { keepTabInside } from './keepTabInside.ts';
import { useLayer } from './useLayer.ts';
import { useOpener } from './useOpener.ts';
import './Popup.css';

interface PopoverProps {
  /** Where it is open; null while it is closed. */
  anchor: Anchor | null;
  onClose: () => void;
  label: string;
  side?: 'top' | 'bottom' | 'left' | 'right' | undefined;
  align?: 'start' | 'center' | 'end' | undefined;
  /** How far it stays from the window's edges. */
  margin?: number | undefined;
  className?: string | undefined;
  children: ReactNode;
}

/** A small surface with anything in it, beside what it belongs to. */
export function Popover({
  anchor,
  onClose,
  label,
  side,
  align = 'start',
  margin,
  className = '',
  children,
}: PopoverProps) {
  const popup = useRef<HTMLDivElement>(null);
  const findOpener = useOpener(anchor !== null, popup);
  const [lastAnchor, setLastAnchor] = useState(anchor);
  if (anchor && anchor !== lastAnchor) setLastAnchor(anchor);
  return (
    <Base.Root {...useLayer(anchor !== null, onClose, anchor)}>
      <Base.Portal>
        <Base.Positioner
          className="ui-positioner"
          anchor={toLibraryAnchor(lastAnchor)}
          side={side}
          align={align}
          collisionPadding={margin}
          // Beside its anchor it moves as far as it must; by itself it would jump to the anchor's other end. Above and
          // below it rather scrolls than lies over what is beside the anchor.
          collisionAvoidance={side === 'left' || side === 'right' ? { align: 'shift' } : { fallbackAxisSide: 'none' }}
          sideOffset={6}
        >
          <Base.Popup
            ref={popup}
            className={`ui-popup ${className}`}
            initialFocus={initialFocusIn(popup)}
            finalFocus={findOpener}
            aria-label={label}
            onKeyDown={event => {
              if (popup.current!.contains(event.target as Element)) keepTabInside(event, popup.current!);
            }}
          >
            {children}
          </Base.Popup>
        </Base.Positioner>
      </Base.Portal>
    </Base.Root>
  );
}
