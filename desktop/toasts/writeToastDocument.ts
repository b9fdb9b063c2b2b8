import { createLocalToastDocumentPolicy } from '../guards/toastDocument.ts';

interface ToastDocument {
  language: string;
  title: string;
  style: string;
  body: string;
  script: string;
  showsPicture?: boolean;
}

/**
 * The design's values for documents that can load nothing: those of the pages' tokens with the same names. The pages'
 * own theme is unknown here, so the system's decides.
 */
export const toastTokens = `
  --raised: light-dark(#ffffff, #21323c);
  --hover: light-dark(rgb(14 62 84 / 0.06), rgb(196 230 244 / 0.065));
  --press: light-dark(rgb(14 62 84 / 0.11), rgb(196 230 244 / 0.12));
  --line: light-dark(#dde6ec, #2a3b45);
  --line-control: light-dark(#7b8e9b, #748b98);
  --ink: light-dark(#12262f, #e8eff3);
  --ink-2: light-dark(#3f545f, #b3c2cb);
  --accent: light-dark(#007571, #3cc7bd);
  --accent-hover: light-dark(#00645f, #5ad5cc);
  --accent-press: light-dark(#00534f, #2bb0a6);
  --on-accent: light-dark(#ffffff, #042321);
  --ember-glow: light-dark(#ff772e, #ff8f54);
  --info: light-dark(#4659b4, #97a6f2);
  --rose: light-dark(#ad3a69, #ec8fb4);
  --success: light-dark(#1b7a4a, #57c78a);`;

/**
 * In the first moment no button can be pressed: cards come, and move, under the pointer of whoever works in other programs.
 * The cards themselves feel it from the start, or they would leave while it rests on them.
 */
const commonStyle = `
@keyframes look { from, to { pointer-events: none; } }
body { ${toastTokens}
  color-scheme: light dark;
  box-sizing: border-box;
  height: 100vh;
  margin: 0;
  overflow: hidden;
  color: var(--ink);
  font: 400 14px/20px system-ui, "Segoe UI", sans-serif;
  user-select: none;
}
button { border: 0; background: none; color: inherit; font: inherit; cursor: pointer; animation: look 500ms; }
button:focus-visible { outline: 2px solid var(--accent); outline-offset: 2px; }
`;

/** The address of a new document. `plainText` makes a text safe for the body. */
export function writeToastDocument({ language, title, style, body, script, showsPicture }: ToastDocument): string {
  const { nonce, csp } = createLocalToastDocumentPolicy(showsPicture);
  const html = `<!doctype html>
<html lang="${language}">
<meta charset="utf-8">
<meta http-equiv="Content-Security-Policy" content="${csp}">
<title>${plainText(title)}</title>
<style nonce="${nonce}">${commonStyle}${style}</style>
<body>${body}
<script nonce="${nonce}">${script}</script>`;
  return `data:text/html;charset=utf-8,${encodeURIComponent(html)}`;
}

const entities: Record<string, string> = { '&': '&amp;', '<': '&lt;', '>': '&gt;', '"': '&quot;' };

/** Shows a text as it is, inside an element or a quoted attribute. */
export const plainText = (text: string): string =>
  text
    .replace(/\p{Cc}/gu, ' ')
    .trim()
    .replace(/[&<>"]/g, character => entities[character] ?? '');
