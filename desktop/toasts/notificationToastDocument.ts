import type { DesktopToastButton, DesktopToastPayload } from '../contract/exchanges/notificationExchanges.ts';
import { plainText, writeToastDocument } from './writeToastDocument.ts';

/** A card is 126 px high at most. */
const style = `
body {
  display: flex;
  flex-direction: column;
  justify-content: flex-end;
  gap: 10px;
  padding: 0 2px 4px;
}
article {
  position: relative;
  display: flex;
  gap: 12px;
  padding: 13px 10px 12px 18px;
  overflow: hidden;
  border-radius: 12px;
  background: var(--raised);
  box-shadow: 0 0 0 1px var(--line), 0 1px 3px rgb(0 0 0 / 0.25);
  cursor: pointer;
}
article::before { position: absolute; inset: 0 auto 0 0; width: 4px; background: var(--info); content: ""; }
article[data-accent="teal"]::before { background: var(--accent); }
article[data-accent="rose"]::before { background: var(--rose); }
svg { flex: none; width: 36px; height: 36px; fill: var(--accent); }
circle { fill: var(--ember-glow); }
div { flex: 1; min-width: 0; }
h1, p { margin: 0; overflow: hidden; overflow-wrap: anywhere; }
h1 { font: inherit; font-weight: 650; text-overflow: ellipsis; white-space: nowrap; }
p { display: -webkit-box; color: var(--ink-2); font-size: 13px; line-height: 18px; -webkit-box-orient: vertical; -webkit-line-clamp: 2; }
button { height: 28px; border-radius: 8px; }
footer { display: flex; gap: 8px; margin-top: 9px; }
footer button { padding: 0 10px; overflow: hidden; font-size: 13px; font-weight: 550; text-overflow: ellipsis; white-space: nowrap; }
.primary { background: var(--accent); color: var(--on-accent); }
.primary:hover { background: var(--accent-hover); }
.primary:active { background: var(--accent-press); }
.secondary { box-shadow: inset 0 0 0 1px color-mix(in srgb, var(--line-control) 55%, transparent); }
.secondary:hover, .close:hover { background: var(--hover); }
.secondary:active, .close:active { background: var(--press); }
.close { flex: none; width: 28px; margin-top: -3px; padding: 0; color: var(--ink-2); font-size: 20px; line-height: 1; }
@media (prefers-reduced-motion: no-preference) {
  .new { animation: arrive 210ms cubic-bezier(0.2, 0.7, 0.2, 1); }
  @keyframes arrive { from { opacity: 0; transform: translateX(24px); } }
}
`;

/** Leaving a card lets it live anew, so that nothing goes just after it was read. */
const script = `
for (const card of document.querySelectorAll('article')) {
  const answer = action =>
    zuvanDesktop.desktopNotificationToast.act({ action, notificationId: card.dataset.id });
  let end;
  const live = () => {
    clearTimeout(end);
    end = setTimeout(() => card.matches(':hover, :focus-within') || answer('dismiss'), 7000);
  };
  card.addEventListener('mouseleave', live);
  card.addEventListener('focusout', live);
  // As long as its buttons can't be pressed, whoever tries to would open what it is about.
  const isNew = () => getComputedStyle(card.querySelector('button')).pointerEvents === 'none';
  card.addEventListener('click', ({ target }) => isNew() || answer(target.closest('button')?.dataset.action ?? 'open'));
  live();
}
`;

const brandMark =
  '<svg viewBox="0 0 32 32" aria-hidden="true"><path d="M16 4a12 12 0 0 1 9.2 4.3l-3.7 3.1A7.2 7.2 0 1 0 16 23.2a7.2 7.2 0 0 0 5.5-2.6l3.7 3.1A12 12 0 0 1 16 28H6.4A2.4 2.4 0 0 1 4 25.6V16A12 12 0 0 1 16 4Z"/><circle cx="25.2" cy="16" r="3.3"/></svg>';

/** The address of a document that shows the cards from top to bottom. Those among the `known` ones don't move in again. */
export const writeNotificationToastDocument = (
  cards: readonly DesktopToastPayload[],
  known: readonly DesktopToastPayload[],
): string =>
  writeToastDocument({
    language: 'en',
    title: 'Corvela notifications',
    style,
    body: cards.map(card => drawCard(card, !known.includes(card))).join(''),
    script,
  });

const drawCard = (card: DesktopToastPayload, isNew: boolean) => `
<article role="status" ${isNew ? 'class="new"' : ''} data-accent="${card.accent}" data-id="${card.notificationId}">
  ${brandMark}
  <div>
    <h1>${plainText(card.title)}</h1>
    <p>${plainText(card.body)}</p>
    ${drawButtons(card)}
  </div>
  <button class="close" data-action="dismiss" aria-label="${plainText(card.closeLabel)}" title="${plainText(card.closeLabel)}">×</button>
</article>`;

const drawButtons = ({ primaryAction, secondaryAction }: DesktopToastPayload) =>
  primaryAction || secondaryAction
    ? `<footer>${drawButton('primary', primaryAction)}${drawButton('secondary', secondaryAction)}</footer>`
    : '';

const drawButton = (kind: string, button: DesktopToastButton | undefined) =>
  button ? `<button class="${kind}" data-action="${button.action}">${plainText(button.label)}</button>` : '';
