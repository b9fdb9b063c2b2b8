import { Menu as Base } from '@base-ui/react/menu';
import { useState } from 'react';
import { IconButton, type IconButtonProps } from '#ui/controls/IconButton.tsx';
import type { Anchor } from './anchor.ts';
import { type MenuItems, MenuPopup } from './MenuPopup.tsx';
import { useLayer } from './useLayer.ts';

interface MenuProps {
  /** Where it is open; null while it is closed. */
  anchor: Anchor | null;
  items: MenuItems;
  label: string;
  onClose: () => void;
}

/** One menu for a whole list: its owner says at which row or point it opens. */
export function Menu({ anchor, items, label, onClose }: MenuProps) {
  const [shown, setShown] = useState({ anchor, items });
  // While it fades out, a closed menu still needs its last place and words.
  if (anchor && (anchor !== shown.anchor || items !== shown.items)) setShown({ anchor, items });
  return (
    <Base.Root {...useLayer(anchor !== null, onClose, anchor)} modal={false}>
      <MenuPopup label={label} items={shown.items} anchor={shown.anchor} />
    </Base.Root>
  );
}

interface MenuButtonProps extends IconButtonProps {
  /** A function is asked each time the menu opens. */
  items: MenuItems | (() => MenuItems);
}

/** An icon button that opens a menu of its own. */
export function MenuButton({ items, ...button }: MenuButtonProps) {
  const [isOpen, setOpen] = useState(false);
  const [listed, setListed] = useState<MenuItems>([]);
  function change(next: boolean) {
    if (next && typeof items === 'function') setListed(items());
    setOpen(next);
  }
  return (
    <Base.Root {...useLayer(isOpen, change)} modal={false}>
      <Base.Trigger render={<IconButton {...button} />} />
      <MenuPopup label={button.label} items={typeof items === 'function' ? listed : items} align="end" />
    </Base.Root>
  );
}
