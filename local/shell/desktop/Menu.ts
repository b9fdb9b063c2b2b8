/*
 * Builds menus from templates, as objects that code can click. Menu.buildFromTemplate and the
 * MenuItem constructor call each other, so nested arrays of options become nested menus. Nothing
 * is drawn: a click is a call to the item's click method.
 */
import type { MenuItemConstructorOptions } from 'electron';
import { nameGaps } from '../namedGaps.ts';

type Click = (item: MenuItem) => void;

export class MenuItem {
  readonly label: string;
  readonly type: NonNullable<MenuItemConstructorOptions['type']>;
  readonly submenu: Menu | undefined;
  readonly enabled: boolean;
  checked: boolean;
  #click: Click | undefined;

  constructor(options: MenuItemConstructorOptions) {
    // A role stands in for a missing label: { role: 'quit' } gets the label 'quit' and the type
    // 'normal'.
    const { label = options.role ?? '', type, submenu, enabled = true, checked = false, click } = options;
    this.label = label;
    this.submenu = Array.isArray(submenu) ? Menu.buildFromTemplate(submenu) : undefined;
    this.type = type ?? (submenu ? 'submenu' : 'normal');
    this.enabled = enabled;
    this.checked = checked;
    this.#click = click as Click | undefined;
  }

  /** What a person's click does, the mark included. */
  click() {
    if (!this.enabled) throw new Error(`The menu item "${this.label}" is disabled.`);
    // The mark changes before the handler runs, so a handler that reads item.checked finds the new
    // state.
    if (this.type === 'checkbox') this.checked = !this.checked;
    if (this.type === 'radio') this.checked = true;
    this.#click?.(this);
  }
}

export class Menu {
  readonly items: MenuItem[] = [];

  static buildFromTemplate(template: MenuItemConstructorOptions[]): Menu {
    const menu = new Menu();
    menu.items.push(...template.map(options => new MenuItem(options)));
    return menu;
  }

  /** Windows have no menu bar here. */
  static setApplicationMenu(_menu: Menu | null) {}
}
nameGaps('MenuItem', MenuItem.prototype);
nameGaps('Menu', Menu.prototype);
