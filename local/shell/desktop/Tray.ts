/*
 * Models a tray icon with its image, tip and menu. Being in Tray.shown is what makes an icon
 * alive: the constructor adds it, destroy removes it and isDestroyed asks the set, so there is no
 * second flag to keep in step.
 */
import type { NativeImage } from 'electron';
import { KnownEvents } from '../KnownEvents.ts';
import { nameGaps } from '../namedGaps.ts';
import type { Menu } from './Menu.ts';
import { nativeImage } from './nativeImage.ts';

export class Tray extends KnownEvents {
  /** The icons that a person would see now. */
  static readonly shown = new Set<Tray>();
  image: NativeImage;
  toolTip = '';
  menu: Menu | null = null;

  constructor(image: NativeImage | string) {
    super('Tray', ['click', 'double-click', 'right-click']);
    // A path is read at once, and a missing file gives an empty image instead of an error.
    this.image = typeof image === 'string' ? nativeImage.createFromPath(image) : image;
    Tray.shown.add(this);
  }

  setImage(image: NativeImage | string) {
    this.image = typeof image === 'string' ? nativeImage.createFromPath(image) : image;
  }

  setToolTip(toolTip: string) {
    this.toolTip = toolTip;
  }

  setContextMenu(menu: Menu | null) {
    this.menu = menu;
  }

  isDestroyed() {
    return !Tray.shown.has(this);
  }

  destroy() {
    Tray.shown.delete(this);
  }
}
nameGaps('Tray', Tray.prototype);
