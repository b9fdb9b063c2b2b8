/*
 * Keeps the notifications that are on show in one shared set, and tells listeners when they appear
 * and go.
 */
import type { NotificationConstructorOptions } from 'electron';
import { KnownEvents } from '../KnownEvents.ts';
import { nameGaps } from '../namedGaps.ts';

export class Notification extends KnownEvents {
  static readonly shown = new Set<Notification>();
  static isSupported = () => true;
  readonly title: string;
  readonly body: string;
  readonly silent: boolean;

  constructor({ title = '', body = '', silent = false }: NotificationConstructorOptions = {}) {
    super('Notification', ['show', 'click', 'close', 'failed']);
    this.title = title;
    this.body = body;
    this.silent = silent;
  }

  show() {
    // The set holds an object once, so showing it again adds no second entry, though 'show' is
    // emitted again.
    Notification.shown.add(this);
    this.emit('show', {});
  }

  close() {
    // Deleting answers whether the notification was there, so a second close, or one before show,
    // emits nothing.
    if (Notification.shown.delete(this)) this.emit('close', {});
  }
}
nameGaps('Notification', Notification.prototype);
