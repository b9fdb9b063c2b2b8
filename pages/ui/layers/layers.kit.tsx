import { type MouseEvent, useState } from 'react';
import { Button } from '#ui/controls/Button.tsx';
import type { KitSection } from '#ui/kit/kitSection.ts';
import { Labelled } from '#ui/kit/Labelled.tsx';
import type { Anchor } from './anchor.ts';
import { ConfirmDialog } from './ConfirmDialog.tsx';
import { Dialog } from './Dialog.tsx';
import { Drawer } from './Drawer.tsx';
import { Menu, MenuButton } from './Menu.tsx';
import type { MenuItems } from './MenuPopup.tsx';
import { Popover } from './Popover.tsx';
import { Tooltip } from './Tooltip.tsx';

const nothing = () => {};

function Layers() {
  const [menuAt, setMenuAt] = useState<Anchor | null>(null);
  const [popoverAt, setPopoverAt] = useState<Element | null>(null);
  const [open, setOpen] = useState<'dialog' | 'confirm' | 'drawer' | null>(null);
  const [isConfirming, setConfirming] = useState(false);
  const close = () => setOpen(null);
  const items: MenuItems = [
    { label: 'Reply', icon: 'reply', onSelect: nothing },
    { label: 'Save', icon: 'bookmark', hint: 'S', checked: true, onSelect: nothing },
    { label: 'Copy text', icon: 'copy', hint: 'Ctrl + C', onSelect: nothing },
    { label: 'Edit', icon: 'edit', disabled: true, onSelect: nothing },
    { label: 'Delete message', icon: 'trash', tone: 'danger', onSelect: () => setConfirming(true) },
  ];
  const openMenu = (event: MouseEvent) => {
    event.preventDefault();
    setMenuAt({ x: event.clientX, y: event.clientY });
  };
  return (
    <>
      <Labelled>
        <MenuButton icon="more" label="More" items={items} />
        <Button onContextMenu={openMenu}>Right click</Button>
        <Button onClick={event => setPopoverAt(event.currentTarget)}>Popover</Button>
        <Tooltip text="Three of its members are online">
          <Button>Tooltip</Button>
        </Tooltip>
      </Labelled>
      <Labelled>
        <Button onClick={() => setOpen('dialog')}>Dialog</Button>
        <Button onClick={() => setConfirming(true)}>Confirmation</Button>
        <Button onClick={() => setOpen('drawer')}>Drawer</Button>
      </Labelled>
      <Menu label="Message" anchor={menuAt} items={items} onClose={() => setMenuAt(null)} />
      <Popover label="Details" anchor={popoverAt} onClose={() => setPopoverAt(null)} className="ui-kit-popover">
        Anything can stand here.
        <Button size="s" onClick={() => setConfirming(true)}>
          Remove
        </Button>
      </Popover>
      <Dialog
        open={open === 'dialog'}
        onClose={close}
        title="Rename the channel"
        actions={
          <>
            <Button onClick={close}>Cancel</Button>
            <Button kind="primary" onClick={close}>
              Rename
            </Button>
          </>
        }
      >
        <p>Menus and further dialogs open above this one.</p>
        <MenuButton icon="more" label="More" items={items} />
      </Dialog>
      <Drawer label="Members" open={open === 'drawer'} onClose={close} className="ui-kit-popover">
        <Button onClick={close}>Close</Button>
      </Drawer>
      <ConfirmDialog
        open={isConfirming}
        onClose={() => setConfirming(false)}
        onConfirm={() => setConfirming(false)}
        title="Delete this message?"
        body="It disappears for everybody in #build-log."
        verb="Delete"
        tone="danger"
      />
    </>
  );
}

export const section: KitSection = { title: 'Menus, dialogs, tooltips', order: 450, Sample: Layers };
