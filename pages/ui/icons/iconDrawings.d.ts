declare module 'virtual:icon-drawings' {
  /** For each drawing its path data: regular, bold, filled. */
  export const iconDrawings: Readonly<Record<string, readonly [regular: string, bold: string, filled: string]>>;
}

declare module 'virtual:first-icon-drawings' {
  export { iconDrawings } from 'virtual:icon-drawings';
}
