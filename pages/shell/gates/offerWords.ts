import { cutText } from '#core/values/cutText.ts';
import { pushToast } from '#ui/layers/ToastRegion.tsx';
import { copyWithNotice } from '../notices/copyWithNotice.ts';
import { systemText } from '../notices/systemText.ts';
import { walls } from './walls.ts';

/**
 * Offers people what they have written behind the wall of a demanded update. Most dialogs store nothing before they are
 * done, and end with this version.
 */
export function offerWords(): () => void {
  let isClosed = walls.update.getSnapshot();
  return walls.update.subscribe(() => {
    const wasClosed = isClosed;
    isClosed = walls.update.getSnapshot();
    const texts = Array.from(document.querySelectorAll('textarea'), ({ value }) => value.trim());
    const words = texts.filter(Boolean).join('\n\n');
    if (wasClosed || !isClosed || !words) return;
    const copy = () => void copyWithNotice(words, systemText('action.copied'));
    pushToast(cutText(words, 200), 'info', undefined, { label: systemText('action.copy'), onSelect: copy });
  });
}
