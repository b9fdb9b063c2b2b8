import { Menu as Base } from '@base-ui/react/menu';
import { type ReactNode, useEffect, useRef } from 'react';
import { type MenuItems, MenuPopup } from './MenuPopup.tsx';
import { useLayer } from './useLayer.ts';

interface DesktopContextMenuProps {
  x: number;
  y: number;
  ariaLabel: string;
  items: MenuItems;
  onClose: () => void;
  width?: number | undefined;
  /** Drawn above the items. An element marked `data-menu-focus` takes the first focus. */
  children?: ReactNode;
}

/** A menu at the pointer that is open for as long as it is rendered. */
export function DesktopContextMenu({ x, y, ariaLabel, onClose, children, ...rest }: DesktopContextMenuProps) {
  const extras = useRef<HTMLDivElement>(null);
  useEffect(() => {
    // A frame later than the library, which focuses the first item.
    const frame = requestAnimationFrame(() => extras.current?.querySelector<HTMLElement>('[data-menu-focus]')?.focus());
    return () => cancelAnimationFrame(frame);
  }, []);
  return (
    <Base.Root {...useLayer(true, onClose)} modal={false}>
      <MenuPopup {...rest} label={ariaLabel} anchor={{ x, y }}>
        {children && <div ref={extras}>{children}</div>}
      </MenuPopup>
    </Base.Root>
  );
}
