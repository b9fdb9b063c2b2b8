/*
 * Tests under fake time how often the operators' decisions are asked for. Counting the refresh of
 * one service is enough, since both are called together.
 */
import { afterEach, expect, test, vi } from 'vitest';
import { maintenanceStatusService } from '#core/flags/maintenanceStatusService.ts';
import { remoteConfigService } from '#core/flags/remoteConfigService.ts';
import { type ResumeEvent, sleepWakeResumeService } from '#core/network/sleepWakeResumeService.ts';
import { followOperators } from './followOperators.ts';

afterEach(() => {
  vi.useRealTimers();
  vi.restoreAllMocks();
});

test('a page that stays open for weeks hears of decisions, and asks no more often than it must', () => {
  vi.useFakeTimers();
  const ask = vi.spyOn(remoteConfigService, 'refresh').mockResolvedValue(remoteConfigService.getDefaultConfig());
  vi.spyOn(maintenanceStatusService, 'refresh').mockResolvedValue(maintenanceStatusService.getSnapshot());
  const onResume = vi.spyOn(sleepWakeResumeService, 'onResume');
  const stop = followOperators();
  // Calls the registered handler as the service would after a sleep. It ignores its event, so an
  // empty object will do.
  const comeBack = () => onResume.mock.calls[0]![0]({} as ResumeEvent);
  expect(ask).toHaveBeenCalledTimes(1);
  // No time has passed since the first request, so the five-minute pause swallows this one.
  comeBack();
  expect(ask).toHaveBeenCalledTimes(1);
  vi.advanceTimersByTime(6 * 60_000);
  comeBack();
  expect(ask).toHaveBeenCalledTimes(2);
  // The half-hourly timer fires 48 times in this day, each time past the pause: 2 + 48 = 50.
  vi.advanceTimersByTime(24 * 60 * 60_000);
  expect(ask).toHaveBeenCalledTimes(50);
  stop();
  vi.advanceTimersByTime(24 * 60 * 60_000);
  expect(ask).toHaveBeenCalledTimes(50);
});
