import { fireEvent, screen, waitFor } from '@testing-library/react';
import { useState } from 'react';
import { expect, test } from 'vitest';
import { renderInShell } from '#shell/start/renderInShell.tsx';
import { Page } from '#ui/layout/Sheet.tsx';
import { GroupHeading } from '#ui/lists/GroupHeading.tsx';
import { AudioArticle } from './AudioArticle.tsx';
import { AudioHeadline } from './AudioHeadline.tsx';

function Episodes() {
  const [open, setOpen] = useState<string>();
  if (open) {
    return (
      <AudioArticle title={open} back="All episodes" onBack={() => setOpen(undefined)}>
        <AudioHeadline audio={{ id: open, title: open, coverUrl: null }} hostId="ben" unknownHost="" facts="">
          <GroupHeading>Comments</GroupHeading>
        </AudioHeadline>
      </AudioArticle>
    );
  }
  return (
    <Page label="Episodes">
      {['Harbour', 'Rain'].map(title => (
        <h3 key={title}>
          <button type="button" onClick={() => setOpen(title)}>
            {title}
          </button>
        </h3>
      ))}
    </Page>
  );
}

test('an episode has the focus when it opens and begins with its title, which has the focus in the list when it closes', async () => {
  renderInShell(<Episodes />);
  const rain = screen.getByRole('button', { name: 'Rain' });
  rain.focus();
  fireEvent.click(rain);
  expect(document.activeElement).toBe(screen.getByRole('main', { name: 'Rain' }));
  expect(screen.getAllByRole('heading')).toEqual([
    screen.getByRole('heading', { name: 'Rain', level: 1 }),
    screen.getByRole('heading', { name: 'Comments', level: 2 }),
  ]);
  fireEvent.keyDown(document.activeElement!, { key: 'Escape' });
  await waitFor(() => expect(document.activeElement).toBe(screen.getByRole('button', { name: 'Rain' })));
});
