export interface MarkdownSection {
  readonly heading: string;
  readonly paragraphs: readonly string[];
}

export interface Pledge {
  readonly title: string;
  readonly introduction: string;
  /** A line without a title of its own is all text. */
  readonly commitments: readonly { readonly title: string; readonly text: string }[];
}

/**
 * Reads the little markup of the localised texts. A line that begins with "## " opens a section and empty lines divide
 * its paragraphs; `LegalParagraph` shows what these may hold.
 */
export function parseLegalMarkdown(text: string): MarkdownSection[] {
  const pieces = text.split(/^(?=## )/m).filter(piece => piece.trim());
  return pieces.map(piece => {
    const [heading = '', ...lines] = piece.split('\n');
    return {
      heading: heading.slice(3),
      paragraphs: lines
        .join('\n')
        .trim()
        .split(/\n{2,}/),
    };
  });
}

/** A pledge is a title, a line of introduction, and then its commitments: "1. **Title.** What is promised." */
export function parsePledge(text: string): Pledge {
  const [title = '', introduction = '', ...lines] = text.split('\n').filter(line => line.trim());
  const commitments = lines.map(line => {
    const [, commitment = '', promise = line] = /^\d+\. \*\*(.+?)\*\* (.*)$/.exec(line) ?? [];
    return { title: commitment, text: promise };
  });
  return { title: title.slice(3), introduction, commitments };
}
