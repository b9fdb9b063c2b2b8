import { languageLabels } from './code/languageLabels.ts';

export type RichTextBlock =
  | { readonly type: 'text'; readonly text: string }
  | CodeBlock
  | { readonly type: 'quote'; readonly text: string; readonly cite?: string };

export interface CodeBlock {
  readonly type: 'code';
  readonly code: string;
  readonly language?: string;
  readonly languageLabel?: string;
  readonly fileName?: string;
}

const openingFence = /^\s*```([^`]*)$/;
const closingFence = /^\s*```\s*$/;
/** Without the blank it is a face: ">:(". */
const quoteLine = /^\s*>(?:\s(.*))?$/;
const citationLine = /^\s*(?:—|–|--)\s*(\S.*)$/;

/** Whether a text has quotes or code. Marks with nothing behind them are a text like any other. */
export const hasRichText = (body: string): boolean =>
  /^\s*(```[^`\r\n]*|>(\s.*)?)$/m.test(body) &&
  richTextBlocks(body).some(block => (block.type === 'code' ? block.code : block.text).trim() !== '');

/** Cuts a text into code, quotes and what stands between them. */
export function richTextBlocks(body: string): RichTextBlock[] {
  const lines = body.replace(/\r\n?/g, '\n').split('\n');
  const blocks: RichTextBlock[] = [];
  let paragraph: string[] = [];

  function endParagraph() {
    const text = paragraph.join('\n').replace(/^\n+|\n+$/g, '');
    if (text.trim()) blocks.push({ type: 'text', text });
    paragraph = [];
  }

  for (let at = 0; at < lines.length; at += 1) {
    const line = lines[at]!;
    const fence = openingFence.exec(line);
    if (fence) {
      endParagraph();
      const end = lines.findIndex((later, index) => index > at && closingFence.test(later));
      const code = lines.slice(at + 1, end < 0 ? undefined : end);
      const info = readInfo(fence[1]!);
      blocks.push({ type: 'code', code: (info ? code : [fence[1]!, ...code]).join('\n'), ...info });
      at = end < 0 ? lines.length : end;
    } else if (quoteLine.test(line)) {
      endParagraph();
      const { length, text, cite } = readQuote(lines.slice(at));
      if (text) blocks.push({ type: 'quote', text, ...(cite && { cite }) });
      at += length - 1;
    } else paragraph.push(line);
  }
  endParagraph();
  return blocks;
}

/** A quote ends with whom it is from, inside it or on the line below. */
function readQuote(lines: readonly string[]): { length: number; text: string; cite: string | undefined } {
  const end = lines.findIndex(line => !quoteLine.test(line));
  const length = end < 0 ? lines.length : end;
  const quoted = lines.slice(0, length).map(line => quoteLine.exec(line)?.[1] ?? '');
  const inside = length > 1 ? citationLine.exec(quoted.at(-1)!)?.[1] : undefined;
  const below = inside ? undefined : citationLine.exec(lines[length] ?? '')?.[1];
  const text = (inside ? quoted.slice(0, -1) : quoted).join('\n').trim();
  return { length: below ? length + 1 : length, text, cite: (inside ?? below)?.trim() };
}

/** After the opening fence stands "ts", "server.ts" or both. Anything else there is code already: then undefined. */
function readInfo(info: string): Partial<CodeBlock> | undefined {
  const words = info.trim().split(/\s+/).filter(Boolean);
  const fileName = words.find(word => word.includes('.'));
  if (words.length > (fileName ? 2 : 1) || /[()[\]{}<>=;,'"]/.test(info)) return undefined;
  const written = words.find(word => word !== fileName);
  const language = written ?? fileName?.split('.').at(-1);
  // It may be no language at all but the first of their words, and has to be seen.
  const languageLabel = languageLabels.get(language?.toLowerCase() ?? '') ?? written;
  return { ...(language && { language }), ...(languageLabel && { languageLabel }), ...(fileName && { fileName }) };
}
