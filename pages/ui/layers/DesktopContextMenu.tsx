import { Menu as Base } from '@base-ui/react/menu';
import type { ReactNode } from 'react';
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
export function DesktopContextMenu({ x, y, ariaLabel, onClose, ...rest }: DesktopContextMenuProps) {
  return (
    <Base.Root {...useLayer(true, onClose)} modal={false}>
      <MenuPopup {...rest} label={ariaLabel} anchor={{ x, y }} />
    </Base.Root>
  );
}
