const secret =
  /(bearer\s+)[\w.~+/-]+|((?:password|token|secret|authorization|cookie|api[_-]?key)\s*[:=]\s*)(?:bearer\s+[\w.~+/-]+|[^,;\s]+)/gi;

/** People paste more than they mean to: passwords and keys never reach those who read reports. */
export const cleanReportText = (text: string): string =>
  text
    // biome-ignore lint/suspicious/noControlCharactersInRegex: they are what has to go
    .replaceAll(/[\0-\x1f\x7f]+/g, ' ')
    .replaceAll(secret, (_, bearer?: string, name?: string) => `${bearer ?? name}[REDACTED]`)
    .trim();
