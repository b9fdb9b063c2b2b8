/*
 * Follows one request for help from the person who asks to the operator who answers, and on to the
 * mail that goes out. Ben writes it in his window; Dora takes it on, adds a note, and saves,
 * reviews and queues a reply in hers. After a restart she opens the same request again, which
 * separates what the backend keeps from what she had merely begun to type.
 */
import { expect, test } from 'vitest';
import { journey } from './journey.ts';

const { ben, dora, backend } = await journey({ people: ['ben', 'dora'] });

/** From the window's sidebar to the request. */
async function openRequest() {
  await dora.page.getByRole('button', { name: 'Operations center' }).click();
  await dora.page.getByRole('button', { name: /^Support/ }).click();
  await dora.page.getByRole('button', { name: 'No sound' }).click();
  const request = dora.page.getByRole('complementary', { name: 'No sound' });
  // The panel is handed back once its text has arrived, so callers don't press buttons in one that
  // is still loading. The text is the one Ben fills in, so he has to have submitted first.
  await request.getByText('I hear nobody.').waitFor();
  return request;
}

test('somebody asks for help and gets the answer of an operator, who finds after a restart how far it is and what they had begun to write', async () => {
  await ben.page.getByRole('button', { name: 'Help & Support' }).click();
  await ben.page.getByRole('textbox', { name: 'Subject' }).fill('No sound');
  await ben.page.getByRole('textbox', { name: 'Description' }).fill('I hear nobody.');
  await ben.page.getByRole('button', { name: 'Submit securely' }).click();
  await ben.page.getByText('Support request received.').waitFor();

  const request = await openRequest();
  await request.getByRole('button', { name: 'Assign to me' }).click();
  await request.getByRole('button', { name: 'Unassign' }).waitFor();
  await request.getByRole('radio', { name: 'Internal note' }).click();
  await request.getByRole('textbox', { name: 'Internal note' }).fill('A driver again');
  await request.getByRole('button', { name: 'Add internal note' }).click();
  // Looks for a paragraph, because the same words also stood in the text field. This one is found
  // when the note has been added to the request.
  await request.locator('p', { hasText: 'A driver again' }).waitFor();
  await request.getByRole('radio', { name: 'Reply draft' }).click();
  await request.getByRole('textbox', { name: 'Reply draft' }).fill('Try another cable.');
  await request.getByRole('button', { name: 'Save draft' }).click();
  await request.getByRole('button', { name: 'Review saved reply' }).click();
  const review = dora.page.getByRole('dialog');
  await review.getByText('Try another cable.').waitFor();
  // The reply is confirmed by a tick before it can be queued, after the dialog has shown the saved
  // wording.
  await review.getByRole('checkbox').click();
  await review.getByRole('button', { name: 'Queue saved reply' }).click();
  await request.getByText(/^Provider accepted the reply/).waitFor();
  // Compares these two fields and leaves the others of the mail open. The internal note has no
  // place in the body, which has to equal the reply.
  expect(backend.mails()[0]).toMatchObject({ recipient: 'ben@corvela.test', body: 'Try another cable.' });
  const mailPage = await fetch(`${backend.address}/mail`);
  expect(await mailPage.text()).toContain('Try another cable.');

  // A function, because a restart brings another page: a locator made before it would still point
  // into the closed window.
  const writing = () => dora.page.getByRole('textbox', { name: 'Reply draft' });
  // Save draft isn't pressed for this text, and it still has to be there after the restart.
  await writing().fill('And if that doesn’t help');
  await dora.restart();
  const again = await openRequest();
  await again.getByText(/^Provider accepted the reply/).waitFor();
  await again.getByRole('button', { name: 'Unassign' }).waitFor();
  expect(await writing().inputValue()).toBe('And if that doesn’t help');
});
