import { render, screen } from '@testing-library/react';
import { expect, test } from 'vitest';
import { StageTile } from './StageTile.tsx';

test('whoever switches a camera on is seen by their face until its first picture has come', () => {
  render(
    <StageTile member={{ userId: 'ada', displayName: 'Ada' }} status="Connected">
      <span>camera</span>
    </StageTile>,
  );
  const camera = screen.getByText('camera').parentElement!;
  expect(camera.previousElementSibling?.className).toContain('ui-avatar');
});
