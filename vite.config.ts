import { defineConfig } from 'vite'

export default defineConfig({
  // A file that is missing answers 404, not with the page.
  appType: 'mpa',
  base: './',
  build: { target: 'es2022', chunkSizeWarningLimit: 2000 },
})
