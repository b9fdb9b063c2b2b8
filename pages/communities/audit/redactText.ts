import { cutText } from '#core/values/cutText.ts';

const secret =
  /(bearer\s+)[\w.~+/-]+|((?:password|token|secret|authorization|cookie|api[_-]?key)\s*[:=]\s*)(?:bearer\s+[\w.~+/-]+|[^,;\s]+)/gi;

/** People paste more than they mean to: control characters, passwords and keys reach neither moderators nor logs. */
export const redactText = (text: string, longest: number): string =>
  cutText(
    text
      .replaceAll(/\p{Cc}+/gu, ' ')
      .replaceAll(secret, (_, bearer?: string, name?: string) => `${bearer ?? name}[REDACTED]`)
      .trim(),
    longest,
  );
