import type { IncomingCallToastPayload } from '../contract/exchanges/callExchanges.ts';
import { incomingCallIcon } from '../texts/incomingCallIcons.ts';
import { getMainLocale, translateMain } from '../texts/mainLocale.ts';
import { plainText, writeToastDocument } from './writeToastDocument.ts';

type PicturedCall = Pick<IncomingCallToastPayload, 'callerDisplayName' | 'callType' | 'subtitle'> & {
  /** A PNG. Without one, the caller's initials are shown. */
  avatarDataUrl?: string;
};

const style = `
body { display: flex; align-items: end; justify-content: end; padding: 12px; }
section {
  position: relative;
  width: 300px;
  overflow: hidden;
  border-radius: 16px;
  background: var(--raised);
  box-shadow: 0 0 0 1px var(--line), 0 4px 10px rgb(0 0 0 / 0.3);
  text-align: center;
}
.picture {
  display: grid;
  place-items: center;
  width: 300px;
  height: 306px;
  background: linear-gradient(135deg, #007571, #00534f);
  color: #ffffff;
  font-size: 96px;
  font-weight: 700;
}
img { width: 100%; height: 100%; object-fit: cover; }
nav { position: absolute; top: 10px; right: 10px; display: flex; gap: 8px; }
nav button { display: grid; place-items: center; width: 42px; height: 42px; padding: 0; border-radius: 8px; background: var(--raised); box-shadow: 0 1px 3px rgb(0 0 0 / 0.25); }
nav button:hover { background: linear-gradient(var(--hover), var(--hover)), var(--raised); }
nav button:active { background: linear-gradient(var(--press), var(--press)), var(--raised); }
[data-action="message"] { color: var(--info); }
[data-action="accept"] { color: var(--success); }
h1, p { margin: 0 16px; overflow: hidden; text-overflow: ellipsis; white-space: nowrap; }
h1 { margin-top: 10px; font-size: 17px; font-weight: 650; line-height: 24px; }
p { color: var(--ink-2); font-size: 13px; line-height: 18px; }
.decline { height: 34px; margin: 4px 0 6px; padding: 0 14px; border-radius: 8px; color: var(--ink-2); font-weight: 550; }
.decline:hover { background: var(--hover); color: var(--ink); }
.decline:active { background: var(--press); }
`;

const script = `
for (const button of document.querySelectorAll('button'))
  button.addEventListener('click', () => zuvanDesktop.incomingCall.respond(button.dataset.action));
`;

/** The address of the call card's document, in the language of the moment. */
export function writeIncomingCallDocument(call: PicturedCall): string {
  const { callerDisplayName, avatarDataUrl } = call;
  const callType = translateMain(call.callType === 'video' ? 'incomingCall.video' : 'incomingCall.voice');
  const button = (action: string, name: string, content: string) =>
    `<button data-action="${action}" aria-label="${plainText(name)}" title="${plainText(name)}">${content}</button>`;
  const picture = avatarDataUrl?.startsWith('data:image/png;base64,')
    ? `<img src="${plainText(avatarDataUrl)}" alt="">`
    : plainText(initialsOf(callerDisplayName));

  return writeToastDocument({
    language: getMainLocale(),
    title: translateMain('notification.incomingCall'),
    style,
    body: `
<section role="dialog" aria-label="${plainText(`${callType} · ${callerDisplayName}`)}">
  <div class="picture">${picture}</div>
  <nav>
    ${button('message', translateMain('incomingCall.message'), incomingCallIcon.messageCircle)}
    ${button('accept', translateMain('incomingCall.answer'), incomingCallIcon.phone)}
  </nav>
  <h1>${plainText(callerDisplayName)}</h1>
  <p>${plainText(call.subtitle ?? callType)}</p>
  <button class="decline" data-action="decline">${plainText(translateMain('incomingCall.decline'))}</button>
</section>`,
    script,
    showsPicture: true,
  });
}

function initialsOf(name: string): string {
  const words = name.trim().split(/\s+/);
  const [first = '?'] = words[0] ?? '';
  const [last = ''] = words.length > 1 ? (words.at(-1) ?? '') : '';
  return (first + last).toUpperCase();
}
