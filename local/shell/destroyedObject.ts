import { EventEmitter } from 'node:events';

const destroyed = new Proxy(EventEmitter.prototype, {
  get(target, member, receiver) {
    if (member === 'isDestroyed') return () => true;
    if (typeof member === 'symbol' || member in target) return Reflect.get(target, member, receiver);
    throw new TypeError('Object has been destroyed');
  },
});

/** From here on the object answers as Electron's does once its window or page is gone, and tells of nothing more. */
export function markDestroyed(object: EventEmitter) {
  object.removeAllListeners();
  Object.setPrototypeOf(object, destroyed);
}
