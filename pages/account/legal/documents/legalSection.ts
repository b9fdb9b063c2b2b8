/** The heading begins with its ordinal. Line breaks of the body are kept; there is no other markup. */
export interface LegalSection {
  readonly heading: string;
  readonly body: string;
}
