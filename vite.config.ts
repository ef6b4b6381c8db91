import { fileURLToPath } from 'node:url'
import vue from '@vitejs/plugin-vue'
import { defineConfig } from 'vite'
import { firstLoad } from './build/firstLoad.ts'
import { iconFont } from './build/iconFont.ts'
import { oldest } from './build/phones.ts'
import { developmentShop } from './shop/vitePlugin.ts'

export default defineConfig({
  plugins: [vue(), iconFont(), firstLoad(), developmentShop()],
  build: {
    target: [`chrome${oldest.chrome}`, `safari${oldest.safari}`],
    license: { fileName: 'licences.md' },
  },
  resolve: { alias: { '@': fileURLToPath(new URL('./src', import.meta.url)) } },
})
