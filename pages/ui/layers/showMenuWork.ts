/** What is done before anybody could wonder needs no sign. */
const unnoticed = 120;

/**
 * Shows that what was chosen is under way. The menu is closed by then, and whoever opened it may be gone too: the sign
 * belongs to neither.
 */
export function showMenuWork(work: unknown, item: Element): void {
  if (!(work instanceof Promise)) return;
  const { left, top, height } = item.getBoundingClientRect();
  const sign = document.createElement('div');
  sign.className = 'ui-menu-work';
  sign.role = 'progressbar';
  sign.append(Object.assign(document.createElement('i'), { className: 'ui-spinner' }));
  Object.assign(sign.style, { left: `${left + height / 2}px`, top: `${top + height / 2}px` });
  const timer = setTimeout(() => document.body.append(sign), unnoticed);
  void work.finally(() => {
    clearTimeout(timer);
    sign.remove();
  });
}
