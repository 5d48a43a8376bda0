import { defineConfig } from 'vitest/config'

export default defineConfig({
  test: {
    reporters: ['default', './tests/ClosingLine.ts'],
    projects: [
      {
        test: {
          name: 'headless',
          include: ['{src,server,tests,scripts}/**/*.test.ts'],
          exclude: ['**/*.browser.test.ts'],
          // A busy machine is no fault of the game.
          testTimeout: 120_000,
          hookTimeout: 120_000,
          // Every test starts its own game, so files may share what they import.
          isolate: false,
          sequence: { groupOrder: 0 },
        },
      },
      {
        test: {
          name: 'browser',
          include: ['tests/**/*.browser.test.ts'],
          globalSetup: './tests/browserSetup.ts',
          testTimeout: 300_000,
          hookTimeout: 60_000,
          // A picture drawn in software wants the processor for itself.
          fileParallelism: false,
          sequence: { groupOrder: 1 },
        },
      },
    ],
  },
})
