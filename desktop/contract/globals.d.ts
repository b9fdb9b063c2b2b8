// What the contract uses of the platforms that share it: host, preload script and pages.

declare function atob(text: string): string;

declare class URL {
  constructor(url: string);
  static parse(url: string): URL | null;
  readonly href: string;
  readonly protocol: string;
  readonly host: string;
  readonly hostname: string;
  readonly port: string;
  readonly username: string;
  readonly password: string;
  readonly pathname: string;
  readonly search: string;
  readonly searchParams: URLSearchParams;
}

declare class URLSearchParams {
  constructor(text: string);
  get(name: string): string | null;
  has(name: string): boolean;
  keys(): IteratorObject<string>;
}

declare class TextEncoder {
  encode(text: string): Uint8Array;
}
