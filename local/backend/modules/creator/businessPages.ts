import { fn } from '../../core/module.ts';
import { escapeText } from '../../core/page.ts';
import { showPage } from '../account/providerPages.ts';
import { business_applications } from './applications.ts';

const title = 'Business program';

/** In place of the account site, where people apply with their business. Whoever gives an address is believed. */
export const businessPages = fn('business', async ({ db, auth }, _, request) => {
  const [, , topic, id = ''] = new URL(request.url).pathname.split('/');
  if (topic === 'applications') {
    const application = db(business_applications).get(id);
    const standing = application
      ? `Your application: ${application.status.replaceAll('_', ' ')}`
      : 'There is no such application.';
    return showPage(title, `<p>${standing}</p>`);
  }
  if (topic !== 'apply') return showPage(title, '<p>This page is only on the real account site.</p>');
  const form = request.method === 'POST' ? await request.formData() : undefined;
  const read = (name: string) => String(form?.get(name) ?? '').trim();
  const account = form && auth.find({ email: read('email') });
  if (!account) {
    const hint = form ? '<p>Nobody here has this address.</p>' : '';
    const field = (label: string, name: string, more = 'required') =>
      `<p><label>${label}<br><input name="${name}" ${more}></label></p>`;
    const fields = [
      field('Your address', 'email', 'type="email" required'),
      field('Name of your business', 'name'),
      field('What you sell', 'about'),
      field('Your website', 'website', 'type="url" placeholder="https://"'),
    ];
    return showPage(title, `${hint}<form method="post">${fields.join('')}<button>Apply</button></form>`);
  }
  const application = db(business_applications).insert({
    user_id: account.id,
    company_name: read('name'),
    about: read('about') || null,
    website_url: URL.parse(read('website'))?.protocol === 'https:' ? read('website') : null,
    status: 'submitted',
  });
  const next = `/business/applications/${application.id}/status`;
  const thanks = `We have the application of ${escapeText(application.company_name)}.`;
  return showPage(
    title,
    `<p>${thanks} Once it is approved, Business appears in Corvela.</p><a href="${next}">See it</a>`,
  );
});
