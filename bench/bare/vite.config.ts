import tailwindcss from '@tailwindcss/vite'
import vue from '@vitejs/plugin-vue'
import { defineConfig } from 'vite'

/** A page of the app's stack with nothing on it, which the app is measured against. */
export default defineConfig({ plugins: [vue(), tailwindcss()] })
