import type { Owner } from './Owners'

// biome-ignore lint/suspicious/noExplicitAny: a callback takes whatever arguments its owner gave along
export type Method = (...args: any[]) => unknown
export type ReportError = (error: unknown, owner: Owner) => void

/** Runs a callback. What it throws, at once or later as a promise, is reported and goes no further. */
export function callSafely(
  report: ReportError,
  owner: Owner,
  method: Method,
  args: readonly unknown[] = [],
): void {
  try {
    const result = method.apply(owner, args as unknown[])
    if (result instanceof Promise) result.catch((error) => report(error, owner))
  } catch (error) {
    report(error, owner)
  }
}
