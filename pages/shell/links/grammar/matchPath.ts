/** By their names in a form such as `:communityId/session/:sessionId`. */
export type PathIds<Form extends string> = { readonly [Name in Names<Form>]: string };

type Names<Form extends string> = Form extends `${infer First}/${infer Rest}`
  ? Names<First> | Names<Rest>
  : Form extends `:${infer Name}`
    ? Name
    : never;

/** An id, an invitation's code or a person's handle. */
export const isRouteSegment = (text: string | undefined): text is string => /^[\w.-]{1,128}$/.test(text ?? '');

/** What stands where the form has names, or null when the path has another form. */
export function matchPath<Form extends string>(path: readonly string[], form: Form): PathIds<Form> | null {
  const parts = form.split('/');
  const ids: Record<string, string> = {};
  for (const [at, part] of parts.entries()) {
    const segment = path[at];
    if (part.startsWith(':') && isRouteSegment(segment)) ids[part.slice(1)] = segment;
    else if (part !== segment) return null;
  }
  return parts.length === path.length ? (ids as PathIds<Form>) : null;
}
