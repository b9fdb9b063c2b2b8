/*
 * Serves a plain form in place of an outside provider's sign-in page. The provider's name comes
 * from the request path, and submitting sends `code` and `state` to the `redirect_uri` of the
 * query, while cancelling sends `error`. `showPage` wraps any title and content as an HTML
 * response.
 */
import { fn } from '../../core/module.ts';
import { escapeText, renderPage } from '../../core/page.ts';

/** In place of the providers' own pages: a person says who they are, and is believed. */
export const providerPages = fn('provider-pages', (_, _body, request) => {
  const { pathname, searchParams } = new URL(request.url);
  // A path such as `/a/steam` splits into an empty text, `a` and `steam`, so index 2 is the
  // provider.
  const provider = pathname.split('/')[2] ?? '';
  const name = provider.charAt(0).toUpperCase() + provider.slice(1);
  const back = searchParams.get('redirect_uri') ?? '';
  // A GET form replaces the query of its action, so the state has to travel as a hidden field.
  const state = escapeText(searchParams.get('state') ?? '');
  // The tag stays open here because the template below adds `autofocus>`.
  const field = provider === 'steam' ? '<input name="code" required' : '<input name="code" type="email" required';
  return showPage(
    `Sign in to ${name}`,
    `<form action="${escapeText(back)}">
      <input type="hidden" name="state" value="${state}">
      <label>Your ${name} account ${field} autofocus></label>
      <button>Continue to Corvela</button>
    </form>
    <form action="${escapeText(back)}">
      <input type="hidden" name="state" value="${state}">
      <button name="error" value="access_denied">Cancel</button>
    </form>`,
  );
});

export const showPage = (title: string, content: string): Response =>
  new Response(renderPage(title, content), { headers: { 'content-type': 'text/html' } });
