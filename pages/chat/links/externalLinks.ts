/** An address that leads out of the application. */
export interface ExternalLinkTarget {
  readonly url: string;
  /** The address as people see it. */
  readonly displayUrl: string;
  readonly domain: string;
  /** It may lead elsewhere than it looks: whoever follows it is asked first. */
  readonly suspicious: boolean;
}

/** The link of a text that gets a card: one that stands alone, or the first among other words with `allowInline`. */
export declare function findPreviewableLink(
  body: string,
  options?: { readonly allowInline?: boolean | undefined },
): ExternalLinkTarget | null;
