import type { Database } from '../../core/database.ts';
import { type Ctx, fn, type Procedure } from '../../core/module.ts';
import { escapeText } from '../../core/page.ts';
import { Refusal } from '../../core/schema.ts';
import { showPage } from '../account/providerPages.ts';
import { program_applications, submit_program_application } from '../operator/programApplications.ts';
import { findPartnerStep, readTold, tellFields } from './partnerSteps.ts';

const title = 'Partner program';
const accepted = 'Both of us have accepted the agreement. We will write to you about how it begins.';

/** In place of the account site: whoever has the link to an application is believed to have written it. */
export const accountPages = fn('account', async (ctx, _, request) => {
  const [, , topic, kind, id] = new URL(request.url).pathname.split('/');
  if (topic !== 'programs') return showPage('Corvela account', '<p>This page is only on the real account site.</p>');
  const form = request.method === 'POST' ? await request.formData() : undefined;
  try {
    return kind === 'applications' && id ? showApplication(ctx, id, form) : showStart(ctx, form);
  } catch (error) {
    if (!(error instanceof Refusal)) throw error;
    return showPage(title, `<p>That was refused: ${escapeText(error.message)}</p><a href="">Back</a>`);
  }
});

function runAs(ctx: Ctx, user_id: string, procedure: Procedure, args: object): unknown {
  const applicant: Ctx = Object.create(ctx, { me: { value: user_id } });
  const request = { ...args, target_idempotency_key: crypto.randomUUID() };
  return ctx.db.transaction(() => procedure.run(applicant, request));
}

function showStart(ctx: Ctx, form: FormData | undefined): Response {
  const email = form && String(form.get('email'));
  const account = email && ctx.auth.find({ email });
  if (!form || !account) {
    const address = '<p><label>Your address<br><input name="email" type="email" required></label></p>';
    const fields = Object.values(tellFields).join('');
    return showPage(title, `<form method="post">${address}${fields}<button>Apply</button></form>`);
  }
  const target_input = { programKind: 'partner', socialProfiles: [], ...readTold(form) };
  const { id } = runAs(ctx, account.id, submit_program_application, { target_input }) as { id: string };
  return showPage(title, `<p>We have your application.</p><a href="/account/programs/applications/${id}">See it</a>`);
}

function showApplication(ctx: Ctx, id: string, form: FormData | undefined): Response {
  const { db } = ctx;
  const known = db(program_applications).get(id);
  if (!known) return showPage(title, '<p>There is no such application.</p>');
  const step = findPartnerStep(db, known);
  if (form && step) {
    const seen = { target_application_id: id, target_expected_revision: Number(form.get('revision')) };
    const reply = runAs(ctx, known.user_id, step.procedure, { ...step.args(form), ...seen });
    return describe(db, id, step.tell?.(reply));
  }
  return describe(db, id);
}

function describe(db: Database, id: string, news = ''): Response {
  const application = db(program_applications).need(id);
  const step = findPartnerStep(db, application);
  const act = step
    ? `${step.text}<form method="post">
        <input type="hidden" name="revision" value="${application.revision}">${step.fields ?? ''}
        <button>${step.verb}</button>
      </form>`
    : `<p>${application.status === 'accepted_pending_activation' ? accepted : 'There is nothing for you to do now.'}</p>`;
  return showPage(title, `<p>Your application: ${application.status.replaceAll('_', ' ')}</p>${news}${act}`);
}
